using System.Numerics;
using Ironvale.Bench.Matches;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Events;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Startup;

namespace Ironvale.Bench.Online;

/// <summary>
/// The steps of a <see cref="FairMatch"/>, a match on a bad network connection, that run on its server and on its clients.
/// </summary>
internal static class OnlinePeer
{
    private const double PlacesEvery = 5;

    // A shell that explodes within this distance of a tank, in metres, has hit it.
    private const float Touch = 0.3f;

    private static readonly HashSet<Explosion> Spent = [];
    private static readonly List<OnlineHit> Wounds = [];
    private static readonly HashSet<HealthCustom> Watched = [];
    private static PadPlayer? hand;
    private static double placedAt;

    public static int Placed { get; private set; }

    public static bool IsInMenu => Scenes.ActiveName == LobbyManager.lobbyScene;

    public static bool IsOnMap => FaultSearch.BattleMaps.Contains(Scenes.ActiveName);

    public static GameState State => GameManager.Instance!.state;

    public static bool IsOver => GameManager.Instance is null or { gameIsFinished: true };

    /// <summary>How many errors this server has found in the messages of its clients.</summary>
    public static int Faults => NetServer.Connections.Sum(static client => client.Faults);

    public static void Start()
    {
        hand = null;
        placedAt = Placed = 0;
        Spent.Clear();
        Wounds.Clear();
        Watched.Clear();
        var settings = DataFolder.File("remote-settings.json");
        File.WriteAllText(settings, """{ "CONFIG.NTPSERVER": "127.0.0.1", "GAME.MASTER_SERVER_DNS": "" }""");
        StartOptions.Read(["-remoteSettings", settings]);
        GameLayers.Define();
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
        GameScenes.Register();
        // No device is a host, which is server and player in one.
        foreach (var map in typeof(BattleMap).Assembly.GetTypes().Where(static one => FaultSearch.BattleMaps.Contains(one.Name)))
        {
            Scenes.Register(map.Name, () =>
            {
                var made = (BattleMap)Activator.CreateInstance(map)!;
                made.IsHostedHere = false;
                return made;
            });
        }
        Scenes.Load(nameof(StartScene));
    }

    public static void GoToMap(string map, int mode, int players, int places)
    {
        var settings = GameSettings.Instance!;
        settings.SetupMultiPlayer(map, MatchGame.Create() with
        {
            ModeIndex = mode % settings.modeList.Count, CurrentSize = players, MaxSize = places,
        });
        TimeEventManager.PostNotification(GameConsts.k_EVENT_START_GAME, new ResultStartGame(true, "", ""));
        Scenes.Load(map);
    }

    public static void Serve() => Scenes.FindFirst<GameNetworkManager>()!.StartServer();

    /// <summary>
    /// On a client: joins the match with a vehicle and equipment that depend on the seed, and returns the vehicle's id.
    /// </summary>
    public static string Join(int seed)
    {
        var player = PlayerDataManager.Instance!;
        StarterKit.GiveTo(player);
        var vehicle = TankLibrary.GetTankDataForIndex(seed % TankLibrary.GetNumberOfDefinitions()).id;
        player.SetTankUnlocked(vehicle, pUnlock: true, "", "", pRestore: true, pAutoSave: false);
        player.SelectedTank = vehicle;
        player.ClearSlots();
        var equipment = UpgradeLibrary.nonConsumableList.familyList.SelectMany(static family => family.itemList)
            .OfType<ItemUpgradeArtefact>().Where(static item => item.artefactType != ArtefactType.none).ToList();
        for (var i = 0; i < 3; i++)
            player.addInSlot(equipment[(seed * 3 + i) % equipment.Count], 3);
        Scenes.FindFirst<GameNetworkManager>()!.StartClient();
        return vehicle;
    }

    public static void GiveTank(int client, string vehicle) => GameManager.Instance!.CreatePlayerTank(
        0, NetServer.Connections[client],
        new PlayerCard(new VehicleData(vehicle), $"Player {client}", Color.White, UserId: $"id {client}"), takesPart: false);

    /// <summary>
    /// Drives, shoots and places equipment for one frame on a client. Returns the hits of the client's shells as the client shows
    /// them.
    /// </summary>
    public static List<OnlineHit> Play(int seed, double now)
    {
        hand ??= PadPlayers.Make("good", seed);
        hand.Play();
        var hits = new List<OnlineHit>();
        if (GameManager.s_Tanks.Find(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true }) is not { } own)
            return hits;
        if (own is { IsAlive: true, m_PlayMove.enableMoviment: true } && now > placedAt + PlacesEvery
            && own.m_Instance.Get<SecondaryWeapon>() is { } carried)
        {
            placedAt = now;
            carried.SelectNextSecondaryWeapon();
            if (carried.Laucher())
                Placed++;
        }
        foreach (var shell in Scenes.FindAll<Explosion>())
        {
            if (!shell.exploded)
                Spent.Remove(shell);
            else if (Spent.Add(shell) && shell.owner == own.m_Instance && shell.Object.Get<ITrajectory>() is not null
                && Struck(shell, own.m_Instance) is { } victim)
            {
                hits.Add(new OnlineHit(
                    now, own.m_PlayerIdentity!.NetId, victim.m_PlayerIdentity!.NetId, IsDeath: false, $"{shell.weaponType}"));
            }
        }
        return hits;
    }

    /// <summary>Returns which tanks were damaged on the server in this frame, and by whom.</summary>
    public static List<OnlineHit> Watch(double now)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.m_Health is not { } health || !Watched.Add(health))
                continue;
            var victim = tank.m_PlayerIdentity!.NetId;
            health.onTakeDamage += (_, enemy, weapon) => Wounds.Add(new OnlineHit(
                0, enemy.Alive()?.Get<NetObject>()?.NetId ?? 0, victim, health.IsDeath(), $"{weapon}"));
        }
        var news = Wounds.ConvertAll(wound => wound with { Time = now });
        Wounds.Clear();
        return news;
    }

    private static TankManager? Struck(Explosion shell, SceneObject shooter) => GameManager.s_Tanks.Find(tank =>
        tank.m_Instance != shooter && tank.IsAlive && GameManager.AreEnemies(shooter, tank.m_Instance)
        && tank.m_Health!.shieldLevel <= 0
        && tank.m_Instance.GetAllInTree<Collider>().Exists(part =>
            !part.IsTrigger && Vector3.Distance(part.NearestPoint(shell.Position), shell.Position) < Touch));
}
