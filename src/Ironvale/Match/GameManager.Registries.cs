using Ironvale.Combat.Items;

namespace Ironvale.Match;

/// <summary>
/// Through these lists all parts of a match find each other, on every peer. What is listed takes itself out when it is
/// destroyed, so they are empty between matches.
/// </summary>
public sealed partial class GameManager
{
    private static readonly List<SceneObject> s_inPlay = [];
    private static (int, int) s_inPlaySeen;

    /// <summary>
    /// The tanks of all players, bots included. Only <see cref="AddTank"/> adds one and only <see cref="RemoveTank"/> removes
    /// one.
    /// </summary>
    public static List<TankManager> s_Tanks { get; } = [];

    /// <summary>Land vehicles, helicopters and jets.</summary>
    public static List<SceneObject> s_Vehicles { get; } = [];

    /// <summary>Everything that can be a target.</summary>
    public static List<SceneObject> s_EntityGame { get; } = [];

    /// <summary>
    /// Those of them that are there now, in the same order; most others wait in pools. Units look round so often that this is
    /// found out only after something came or went. Take a copy before activating or destroying any in a loop.
    /// </summary>
    public static List<SceneObject> s_EntityInPlay
    {
        get
        {
            if (s_inPlaySeen == (SceneObject.ActivityChanges, s_EntityGame.Count))
                return s_inPlay;
            s_inPlaySeen = (SceneObject.ActivityChanges, s_EntityGame.Count);
            s_inPlay.Clear();
            foreach (var entity in s_EntityGame)
            {
                if (entity.ActiveInTree)
                    s_inPlay.Add(entity);
            }
            return s_inPlay;
        }
    }

    /// <summary>Mounted guns that soldiers can man.</summary>
    public static List<IAttachedWeapon> s_AttachedWeapon { get; } = [];

    /// <summary>
    /// What the match places into its scene as soon as it starts; while <see cref="spawner"/> is true they place at once.
    /// </summary>
    public static List<INetworkSpawn> s_NetworkSpawnInChield { get; } = [];

    /// <summary>Whether the scene's spawners have been started.</summary>
    public bool spawner { get; private set; }

    public static TankManager? FindTankByInstance(SceneObject? tank)
    {
        foreach (var record in s_Tanks)
        {
            if (record.m_Instance == tank)
                return record;
        }
        return null;
    }

    /// <summary>
    /// Lists a tank, or sets its record up again if it is listed. A bot without a player's number is a vehicle that the map
    /// brings: it gets a record, but is none of the players' tanks.
    /// </summary>
    /// <param name="tank">The object.</param>
    /// <param name="playerNumber">From 1 on; 0 for a vehicle of the map.</param>
    /// <param name="player">As all shall know him.</param>
    /// <param name="enable">Whether it takes part at once.</param>
    /// <param name="enableControls">Whether it may then move.</param>
    /// <param name="showPatentDecal">Whether the tank bears the badge of the player's rank.</param>
    /// <param name="fireTankConnected">Whether the rules hear of it.</param>
    public static void AddTank(
        SceneObject tank, byte playerNumber, PlayerCard player, bool enable, bool enableControls, bool showPatentDecal = true,
        bool fireTankConnected = false)
    {
        var known = FindTankByInstance(tank);
        var record = known ?? new TankManager { m_Instance = tank };
        record.Setup(playerNumber, player, enable, enableControls, Instance?.dustTerrain, showPatentDecal);
        if (known is not null || (playerNumber == 0 && player.Controller < 0))
            return;
        s_Tanks.Add(record);
        if (fireTankConnected)
            Instance?.rulesProcessor?.TankConnected(record);
    }

    /// <summary>Called when a tank leaves the network and when it is destroyed; the second call finds nothing to do.</summary>
    public static void RemoveTank(SceneObject tank)
    {
        if (FindTankByInstance(tank) is not { } record)
            return;
        s_Tanks.Remove(record);
        record.Forget();
        Instance?.Dismiss(record);
    }

    /// <summary>How many tanks are alive.</summary>
    public int TanksLeft(bool includePlayer, bool includeBots)
    {
        var count = 0;
        foreach (var tank in s_Tanks)
        {
            if (tank.IsAlive && ((includeBots && tank.m_IsBot) || (includePlayer && tank.isHumanPlayer)))
                count++;
        }
        return count;
    }

    /// <summary>Whether there are tanks and all of them can be seen.</summary>
    public bool AllTanksInit() => s_Tanks.Count > 0 && s_Tanks.TrueForAll(static tank => tank.m_LandVehicle?.render is not null);

    /// <summary>The smallest number that no player has.</summary>
    public byte GetNextAvaliblePlayerNumber()
    {
        byte number = 1;
        while (s_Tanks.Exists(tank => tank.m_PlayerIdentity?.m_PlayerNumber.Value == number))
            number++;
        return number;
    }

    /// <summary>Starts what the scene brings besides its players' tanks.</summary>
    public void SpawnObjectScene()
    {
        spawner = true;
        foreach (var one in s_NetworkSpawnInChield.ToArray())
            one.Spawn();
        // Nobody fights before the tanks may move.
        if (state != GameState.Playing)
            m_SceneAi.Pause();
    }

    public void UnSpawnObjectScene()
    {
        spawner = false;
        foreach (var one in s_NetworkSpawnInChield.ToArray())
            one.unSpawn();
    }

    private void Dismiss(TankManager record)
    {
        m_waitPlayerSpawn.Remove(record);
        // The end of the whole scene is no leaving.
        if (Object.ActiveInTree)
            m_rulesProcessor?.TankDisconnected(record);
    }
}
