using Ironvale.Combat.Items;

namespace Ironvale.Match;

/// <summary>
/// The lists in which the parts of a match find each other, on the server and on each client. Objects remove themselves when they
/// are destroyed.
/// </summary>
public sealed partial class GameManager
{
    private static readonly List<SceneObject> s_inPlay = [];
    private static (int, int) s_inPlaySeen;

    /// <summary>
    /// The tanks of all players, bots included. Only <see cref="AddTank"/> adds to the list, and only <see cref="RemoveTank"/>
    /// removes from it.
    /// </summary>
    public static List<TankManager> s_Tanks { get; } = [];

    /// <summary>The tank of this device's player; null while the player has none in the match.</summary>
    public static TankManager? OwnTank => s_Tanks.Find(static tank => tank is { m_PlayerIdentity.IsLocalPlayer: true });

    /// <summary>Land vehicles, helicopters and jets, including those that wait in pools to be used again.</summary>
    public static List<SceneObject> s_Vehicles { get; } = [];

    /// <summary>Units, items and effects of the match, including those that wait in pools to be used again.</summary>
    public static List<SceneObject> s_EntityGame { get; } = [];

    /// <summary>
    /// The active objects of <see cref="s_EntityGame"/>, in the same order. Many units ask for them often, so the list is rebuilt
    /// only after an object was activated, deactivated or added. Copy it before activating or destroying objects in a loop.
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

    /// <summary>
    /// Machine guns on stands, including those that wait in pools to be used again. Soldiers can man those that have no owner.
    /// </summary>
    public static List<IAttachedWeapon> s_AttachedWeapon { get; } = [];

    /// <summary>
    /// The scene's enabled spawners. <see cref="SpawnObjectScene"/> starts them all; while <see cref="spawner"/> is true, each
    /// further one starts as soon as it is enabled.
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
    /// Lists a tank, or sets its record up again if it is listed already. A bot without a player number is a vehicle that the map
    /// places: it gets a record, but isn't listed among the players' tanks.
    /// </summary>
    /// <param name="tank">The tank's object.</param>
    /// <param name="playerNumber">The player's number from 1 on; 0 for a vehicle that the map places.</param>
    /// <param name="player">The player's name, colour, rank and vehicle.</param>
    /// <param name="enable">Whether the tank takes part immediately.</param>
    /// <param name="enableControls">Whether the tank may also move immediately.</param>
    /// <param name="showPatentDecal">Whether the tank bears the badge of the player's rank.</param>
    /// <param name="fireTankConnected">Whether the rules are told about the new tank.</param>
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

    /// <summary>
    /// Removes a tank from the list. It is called when the tank's object is taken off the network and again when it is destroyed;
    /// the second call does nothing.
    /// </summary>
    public static void RemoveTank(SceneObject tank)
    {
        if (FindTankByInstance(tank) is not { } record)
            return;
        s_Tanks.Remove(record);
        record.Forget();
        Instance?.Dismiss(record);
    }

    /// <summary>Counts the living tanks of players, of bots, or of both.</summary>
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

    /// <summary>Whether there are tanks and all of them have their models.</summary>
    public bool AllTanksInit() => s_Tanks.Count > 0 && s_Tanks.TrueForAll(static tank => tank.m_LandVehicle?.render is not null);

    /// <summary>Returns the smallest number that no player has.</summary>
    public byte GetNextAvaliblePlayerNumber()
    {
        byte number = 1;
        while (s_Tanks.Exists(tank => tank.m_PlayerIdentity?.m_PlayerNumber.Value == number))
            number++;
        return number;
    }

    /// <summary>Places the scene's own units and objects.</summary>
    public void SpawnObjectScene()
    {
        spawner = true;
        foreach (var one in s_NetworkSpawnInChield.ToArray())
            one.Spawn();
        // Until the tanks may move, the scene's units don't fight either.
        if (state != GameState.Playing)
            m_SceneAi.DisableAiBehaviors();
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
        // When the whole scene ends, the rules needn't be told that a tank leaves.
        if (Object.ActiveInTree)
            m_rulesProcessor?.TankDisconnected(record);
    }
}
