using Ironvale.Combat.Ai;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>Creates and removes tanks on the server: those of players, and bots that fill free places.</summary>
public sealed partial class GameManager
{
    // How far shots of bots may pass the middle of their target, in metres. It is less than half the width of the smallest tank.
    private const float k_BotsSlack = 0.5f;

    // The number of players' tanks that were created in this match.
    private byte m_count;

    // The names that players chose, and those that they got in this match. A player who comes back gets the same name again, so
    // bots don't take it.
    private readonly List<(string Own, string Given)> m_playersNames = [];

    /// <summary>Creates a player's tank. When the match is full, the tank replaces a bot if there is one.</summary>
    /// <param name="playerControllerId">The player's number on the device, from 0.</param>
    /// <param name="connection">The connection to the player's device.</param>
    /// <param name="player">The player's name, colour, vehicle and equipment.</param>
    /// <param name="takesPart">
    /// Whether the round is running: the tank may move immediately, and the rules are told about it.
    /// </param>
    public void CreatePlayerTank(short playerControllerId, NetConnection connection, PlayerCard player, bool takesPart)
    {
        if (!Only.OnServer())
            return;
        var vehicle = player.Vehicle;
        if (string.IsNullOrEmpty(vehicle.vehicleID))
        {
            Log.Error("TankID is Null or Empty");
            return;
        }
        if (TankLibrary.GetTankDataForId(vehicle.vehicleID).GameObjectPrefab is not { } template)
        {
            Log.Error($"{player.Name} gets no tank: there is no vehicle \"{vehicle.vehicleID}\".");
            return;
        }
        var name = NamePlayer(PlayerCard.CleanName(player.Name));
        var isFull = IsFull;
        var leaver = isFull ? rulesProcessor?.FindBotToReplace(name, player.Colour) : null;
        var colour = ChoosePlayersColor(player.Colour, leaver);
        var place = FindPlace(colour, out var point);
        var tank = template.Place(place.Position, place.Rotation);
        tank.Require<LandVehicle>().vehicleID = vehicle.vehicleID;
        var known = player with
        {
            Vehicle = vehicle with { decal = PlayerIdentity.Limit(vehicle.decal), skin = PlayerIdentity.Limit(vehicle.skin) },
            Name = name,
            Colour = colour,
            UserId = PlayerIdentity.Limit(player.UserId),
        };
        AddTank(tank, ++m_count, known, TanksTakePart, enableControls: takesPart, fireTankConnected: takesPart);
        var record = FindTankByInstance(tank)!;
        record.TakeSpawnPoint(point);
        record.CameWhenFull = isFull;
        NetServer.SetPlayer(connection, playerControllerId, tank);
        if (leaver is not null)
            RemoveBot(leaver);
    }

    /// <summary>Adds a bot with a random vehicle.</summary>
    public void SpawnNPCTank()
    {
        if (!NetServer.IsActive || !TankLibrary.InstanceExists || !SpawnManager.InstanceExists)
            return;
        var number = GetNextAvaliblePlayerNumber();
        var vehicle = TankLibrary.GetRandomVehicle();
        var colour = ChooseColor(PlayerPalette.ForBot(TakenColours(leaver: null).Append(PlayerPalette.Blue)), inPlaceOf: null);
        var place = FindPlace(colour, out var point);
        var tank = Pool.Require(GameConsts.PoolName).Take(vehicle.GameObjectPrefab!, place.Position, place.Rotation);
        tank.Require<LandVehicle>().vehicleID = vehicle.id;
        tank.Require<NetObject>().OwnerHasAuthority = false;
        tank.Require<AutoFire>().Slack = k_BotsSlack;
        var isPlaying = state == GameState.Playing;
        var bot = PlayerCard.OfBot(NameApart("Player", number), colour);
        AddTank(tank, number, bot, TanksTakePart, isPlaying);
        var record = FindTankByInstance(tank)!;
        record.TakeSpawnPoint(point);
        NetServer.Spawn(tank);
        Beginners.SetPace(tank);
        if (isPlaying)
            record.EnableMoviment();
    }

    /// <summary>
    /// Removes a bot from the match. One that is still alive is destroyed first. Returns false for a player's tank.
    /// </summary>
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

    /// <summary>
    /// The bots that fill free places. Bots that drive the tank of a player whose connection was lost are not among them.
    /// </summary>
    internal static IEnumerable<TankManager> Bots =>
        s_Tanks.Where(static tank => tank is { m_IsBot: true, isHumanPlayer: false });

    /// <summary>Whether all places are taken. Tanks that are kept for players whose connection was lost count too.</summary>
    internal static bool IsFull => s_Tanks.Count >= GameSettings.Instance?.currentMatchGame.MaxSize;

    private static IEnumerable<Color> TakenColours(TankManager? leaver) =>
        s_Tanks.Where(tank => tank != leaver).Select(static tank => tank.m_PlayerIdentity?.m_Color.Value ?? default);

    /// <summary>
    /// Returns the colour of a new player's tank. In a mode without sides it is the wanted colour, or another one if a tank has a
    /// similar one. In a mode with sides, players get the side that they have chosen if it has room and there are no bots;
    /// otherwise the rules choose, so that the sides stay equal.
    /// </summary>
    private Color ChoosePlayersColor(Color wanted, TankManager? inPlaceOf) => rulesProcessor is not { Sides.Length: > 0 } rules
        ? PlayerPalette.Free(wanted, TakenColours(inPlaceOf))
        : (Bots.Any() ? null : rules.FindSide(wanted)) ?? rules.ChooseColor(wanted, inPlaceOf);

    private Color ChooseColor(Color wanted, TankManager? inPlaceOf) => rulesProcessor?.ChooseColor(wanted, inPlaceOf) ?? wanted;

    /// <summary>Whether a new tank takes part immediately, even if it can't move yet.</summary>
    internal bool TanksTakePart => CurrentOrNextState is >= GameState.Preplay and <= GameState.Playing;

    /// <summary>Returns a place for a new tank of that colour, away from its enemies if possible.</summary>
    private (Vector3 Position, Quaternion Rotation) FindPlace(Color colour, out SpawnPoint? point)
    {
        var index = SpawnManager.Instance?.GetRandomEmptySpawnPointIndex(
            place => Ambush.PerilAt(place, other => WillBeEnemies(colour, other))) ?? -1;
        point = index < 0 ? null : SpawnManager.Instance!.GetSpawnPointByIndex(index);
        if (point is not null)
            return (point.Position, point.Rotation);
        Log.Error("no more spawn point to create a new vehicle");
        var anywhere = Vector3.Zero;
        KVONavMeshUtil.GetRandomPosition(0, 100, Vector3.Zero, ref anywhere, new NavigationPath());
        return (anywhere, Quaternion.Identity);
    }

    /// <summary>
    /// Returns a name for the player that no other tank has. Many players keep the default name, so the second "Player" becomes
    /// "Player 2".
    /// </summary>
    private string NamePlayer(string name)
    {
        if (m_playersNames.Find(known => known.Own == name && !IsInUse(known.Given)).Given is { } former)
            return former;
        var given = IsInUse(name) ? NameApart(name, 2) : name;
        m_playersNames.Add((name, given));
        return given;
    }

    private string NameApart(string name, int number)
    {
        while (IsInUse($"{name} {number}") || m_playersNames.Exists(known => known.Given == $"{name} {number}"))
            number++;
        return $"{name} {number}";
    }

    private static bool IsInUse(string name) => s_Tanks.Exists(tank => tank.GetName() == name);
}
