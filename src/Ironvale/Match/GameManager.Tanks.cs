using Ironvale.Combat.Ai;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>The server's side of who takes part: players' tanks, and bots that fill the places of missing players.</summary>
public sealed partial class GameManager
{
    private const int k_LongestName = 32;

    // Players' tanks made in this match.
    private byte m_count;

    /// <summary>Makes a player's tank, in place of the first bot.</summary>
    /// <param name="playerControllerId">Number of the player on the device.</param>
    /// <param name="connection">The device's.</param>
    /// <param name="color">The colour that the player would like; some modes decide otherwise.</param>
    /// <param name="name">As the player has written it.</param>
    /// <param name="userID">The player's profile.</param>
    /// <param name="patent">The player's rank.</param>
    /// <param name="vehicle">What the player has chosen.</param>
    /// <param name="enableControls">Whether the round is on, so that the tank takes part at once.</param>
    /// <param name="fireTankConnected">Whether the rules hear of it.</param>
    public void CreatePlayerTank(
        short playerControllerId, NetConnection connection, Color color, string name, string userID, byte patent,
        VehicleData vehicle, bool enableControls, bool fireTankConnected)
    {
        if (!Only.OnServer())
            return;
        if (string.IsNullOrEmpty(vehicle.vehicleID))
        {
            Log.Error("TankID is Null or Empty");
            return;
        }
        if (TankLibrary.GetTankDataForId(vehicle.vehicleID).GameObjectPrefab is not { } template)
        {
            Log.Error($"{name} gets no tank: there is no vehicle \"{vehicle.vehicleID}\".");
            return;
        }
        var place = FindPlace(out var point);
        var tank = template.Place(place.Position, place.Rotation);
        tank.Require<LandVehicle>().vehicleID = vehicle.vehicleID;
        AddTank(
            tank, ++m_count, NameApart(CleanName(name)), PlayerIdentity.Limit(userID), localID: 0, enableControls,
            enableControls: true, ChooseColor(FreeColour(color), inPlaceOf: FirstBot), vehicle.durability, patent,
            showPatentDecal: true, PlayerIdentity.Limit(vehicle.decal), PlayerIdentity.Limit(vehicle.skin), fireTankConnected);
        FindTankByInstance(tank)!.TakeSpawnPoint(point);
        NetServer.SetPlayer(connection, playerControllerId, tank);
        RemoveFirstBot();
    }

    /// <summary>Adds a bot with any vehicle.</summary>
    public void SpawnNPCTank()
    {
        if (!NetServer.IsActive || !TankLibrary.InstanceExists || !SpawnManager.InstanceExists)
            return;
        var number = GetNextAvaliblePlayerNumber();
        var vehicle = TankLibrary.GetRandomVehicle();
        var place = FindPlace(out var point);
        var tank = Pool.Require(GameConsts.PoolName).Take(vehicle.GameObjectPrefab!, place.Position, place.Rotation);
        tank.Require<LandVehicle>().vehicleID = vehicle.id;
        tank.Require<NetObject>().OwnerHasAuthority = false;
        var players = GameSettings.Instance?.map?.playerColour ?? PlayerPalette.Blue;
        var color = PlayerPalette.ForBot(TakenColours(static _ => true).Append(players));
        var isPlaying = state == GameState.Playing;
        AddTank(
            tank, number, $"Player {number}", userID: "", localID: -1, TanksTakePart, isPlaying,
            ChooseColor(color, inPlaceOf: null), durability: 100, patent: 1, showPatentDecal: true, decal: "", skin: "");
        var record = FindTankByInstance(tank)!;
        record.TakeSpawnPoint(point);
        NetServer.Spawn(tank);
        if (isPlaying)
            record.EnableMoviment();
    }

    /// <summary>Takes a bot out of the match: a dead one at once, a living one by its death. False for a person's tank.</summary>
    public bool RemoveBot(TankManager tank)
    {
        if (!tank.m_IsBot || tank.isHumanPlayer)
            return false;
        tank.MarkSelfDestroy(0);
        return true;
    }

    public bool RemoveBot(byte playerNumber) =>
        s_Tanks.Find(tank => tank.m_IsBot && tank.m_PlayerIdentity?.m_PlayerNumber.Value == playerNumber) is { } bot
            && RemoveBot(bot);

    public bool RemoveFirstBot() => FirstBot is { } bot && RemoveBot(bot);

    private static TankManager? FirstBot => s_Tanks.Find(static tank => tank is { m_IsBot: true, isHumanPlayer: false });

    private static Color FreeColour(Color wanted) => PlayerPalette.Free(wanted, TakenColours(static tank => !tank.m_IsBot));

    private static IEnumerable<Color> TakenColours(Func<TankManager, bool> whose) =>
        s_Tanks.Where(whose).Select(static tank => tank.m_PlayerIdentity?.m_Color.Value ?? default);

    private Color ChooseColor(Color wanted, TankManager? inPlaceOf) => rulesProcessor?.ChooseColor(wanted, inPlaceOf) ?? wanted;

    /// <summary>Whether a tank that comes now is enabled.</summary>
    internal bool TanksTakePart => CurrentOrNextState is >= GameState.Preplay and <= GameState.Playing;

    private static (Vector3 Position, Quaternion Rotation) FindPlace(out SpawnPoint? point)
    {
        var index = SpawnManager.Instance?.GetRandomEmptySpawnPointIndex() ?? -1;
        point = index < 0 ? null : SpawnManager.Instance!.GetSpawnPointByIndex(index);
        if (point is not null)
            return (point.Position, point.Rotation);
        Log.Error("no more spawn point to create a new vehicle");
        var anywhere = Vector3.Zero;
        KVONavMeshUtil.GetRandomPosition(0, 100, Vector3.Zero, ref anywhere, new NavigationPath());
        return (anywhere, Quaternion.Identity);
    }

    /// <summary>In one house many have given themselves no name: the second "Player" gets a number that is free.</summary>
    private static string NameApart(string name)
    {
        var apart = name;
        for (var number = 2; s_Tanks.Exists(tank => tank.GetName() == apart); number++)
            apart = $"{name} {number}";
        return apart;
    }

    /// <summary>
    /// Other players read the name amid markup and in lists, where it must be a name and nothing more.
    /// </summary>
    private static string CleanName(string name)
    {
        name = Strings.ToArgument(name).Replace('<', '‹').Replace('>', '›');
        return string.Concat(name.Take(k_LongestName).Select(static letter => char.IsControl(letter) ? ' ' : letter));
    }
}
