using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Equipment;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Rooms;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>
/// What players and the server do in tests of a match. The methods run on the devices of the match, which are simulated in one
/// test. Each device has its own copy of all static fields.
/// </summary>
internal static class Front
{
    // The proving ground with the server and the players on separate devices.
    private const string Ground = "JoinedGround";

    /// <summary>The names of the winners of the rounds, as this device was told.</summary>
    public static string Winner { get; private set; } = "";

    public static GameManager Match => GameManager.Instance!;

    public static bool IsInMenu => Scenes.ActiveName == LobbyManager.lobbyScene;

    /// <summary>Whether the player sees the battlefield, and arrows point at tanks beyond the edge of the screen.</summary>
    public static bool ShowsBattle =>
        HUDPanel.Instance is { m_FadingScreen.Object.Active: false } && UIInfoGame.Instance is { ActiveOffScreenIndicator: true };

    /// <summary>How opaque the cover over the battlefield is while the match waits for its first round, from 0 to 1.</summary>
    public static float Cover => HUDPanel.Instance!.m_FadingScreen is { Object.Active: true, Alpha: var alpha } ? alpha : 0;

    /// <summary>Whether the player sees the battle, with no other panel open.</summary>
    public static bool IsAtHisTank => WindowsManager.Instance is { } windows && windows.currentPanel == windows.m_HUDPanel;

    /// <summary>Whether the edges of the screen are red.</summary>
    public static bool FeelsPain => OwnMoments.Instance!.m_Edges.Object.Active;

    /// <summary>The large message over the match; empty without one.</summary>
    public static string News => HUDPanel.Instance!.m_MessageText.Text;

    /// <summary>The text of the message box; empty without one.</summary>
    public static string Message =>
        WindowsManager.Instance!.m_infoPanel is { Object.Active: true } box ? box.infoText.Text : "";

    public static bool IsOnMap => Scenes.ActiveName == Ground;

    /// <param name="peer">The name of the simulated device, which keeps its files apart from those of others.</param>
    /// <param name="options">The start options of the program.</param>
    public static void Start(string peer, params string[] options)
    {
        UseOwnFiles(peer, options);
        GameLayers.Define();
        GameLayers.LetShotsPass();
        KvQueueRunner.Initialize();
        LoadFirstScene();
    }

    /// <summary>Ends the program and starts it again with the same files.</summary>
    public static void Restart(params string[] options)
    {
        GameWorld.Begin(seed: 1, date: Clock.UtcNow);
        StartOptions.Read(["-remoteSettings", DataFolder.File("remote-settings.json"), .. options]);
        LoadFirstScene();
    }

    private static void LoadFirstScene()
    {
        GameScenes.Register();
        Scenes.Register(Ground, static () => new ProvingGround { IsHostedHere = false });
        Scenes.Load(nameof(StartScene));
    }

    private static string CommonFolder => Path.Combine(Path.GetTempPath(), $"ironvale-tests-{Environment.ProcessId}");

    /// <summary>
    /// Uses a new data folder without a profile, and settings with which the game finds neither a time server nor a master
    /// server.
    /// </summary>
    public static void UseOwnFiles(string name, params string[] options)
    {
        DataFolder.Use(Path.Combine(CommonFolder, $"{name}-{Guid.NewGuid()}"));
        DataFolder.Write(
            DataFolder.File("remote-settings.json"), """{ "CONFIG.NTPSERVER": "127.0.0.1", "GAME.MASTER_SERVER_DNS": "" }""");
        StartOptions.Read(["-remoteSettings", DataFolder.File("remote-settings.json"), .. options]);
    }

    /// <summary>Ends the use of this test's own data folder, and returns to the one that other tests use.</summary>
    public static void ReturnFiles()
    {
        // Waits until the profile is saved.
        GameLoop.Begin();
        StartOptions.Read([]);
        DataFolder.Use(CommonFolder);
    }

    private static void Listen()
    {
        Winner = "";
        TimeEventManager.addListener(
            GameConsts.k_EVENT_GAME_PRE_ROUND_END, static result => Winner += ((ResultGameRound)result!).winner?.GetName());
    }

    public static void GoToMap(string mode, int players, int places)
    {
        Listen();
        var settings = GameSettings.Instance!;
        settings.SetupMultiPlayer(Ground, MatchGame.Create() with
        {
            ModeIndex = settings.modeList.GetIndexModesByID(mode), CurrentSize = players, MaxSize = places,
        });
        TimeEventManager.PostNotification(GameConsts.k_EVENT_START_GAME, new ResultStartGame(true, "", ""));
        Scenes.Load(Ground);
    }

    /// <summary>Makes this client's tank drive towards a place from now on.</summary>
    public static void HeadFor(Vector2 place) =>
        (Scenes.FindFirst<KeyDriver>() ?? new SceneObject("Driver").Add<KeyDriver>()).Place = place;

    /// <summary>Releases the keys that drive this client's tank.</summary>
    public static void LetGo() => HeadFor(new Vector2(float.NaN));

    /// <summary>Puts this client's tank at a place.</summary>
    public static void PutAt(string name, Vector2 place) =>
        Tank(name).m_Instance.Require<Body>().MoveTo(new Vector3(place.X, 0.1f, place.Y));

    /// <summary>Returns when this device last heard where another player's tank is.</summary>
    public static double ToldAt(string name) => Tank(name).m_Instance.Require<KvoNetworkTransform>().lastSyncTime;

    /// <summary>Fires the gun of this client's tank.</summary>
    public static void PullTrigger(string name) => Tank(name).m_Shooting!.ImediateFire();

    /// <summary>Returns the place of the part of a gun that recoils.</summary>
    public static Vector3 GunPlace(string name) => Tank(name).m_Shooting!.recoilItem!.LocalPosition;

    /// <param name="isHosted">Whether the server's device has a player too.</param>
    public static void Serve(bool isHosted = false)
    {
        var session = Scenes.FindFirst<GameNetworkManager>()!;
        Assert.True(isHosted ? session.StartHost() : session.StartServer());
    }

    public static void Join() => Scenes.FindFirst<GameNetworkManager>()!.StartClient();

    public static void Leave() => Scenes.FindFirst<GameNetworkManager>()!.StopClient();

    /// <summary>Writes the statistics to this device's own files from now on.</summary>
    public static void KeepNotes() => StartOptions.Read(["-analytics", DataFolder.File("notes")]);

    /// <summary>Returns the lost connections in the statistics.</summary>
    public static string[] LostConnections()
    {
        var notes = DataFolder.File("notes/engine.jsonl");
        return File.Exists(notes)
            ? [.. File.ReadLines(notes).Where(static note => note.Contains("MultiplayerConnectionErro"))]
            : [];
    }

    /// <summary>Requests the tank "armorcar" from the server. Its looks are those that this device's player has chosen.</summary>
    public static void AskForTank()
    {
        var player = LobbyManager.getDefaultPlayerProperts();
        player[GameConsts.k_VehicleData_vehicleID] = "armorcar";
        NetClient.WantPlayer(0, new MessageBytes(player.ToBytes()));
    }

    /// <summary>Connects and sends no further message.</summary>
    public static void JoinSilently() => new SceneObject("Silent").Add<SilentSession>().StartClient();

    /// <summary>Gives a client its tank, on the server. Client 0 is the one that connected first.</summary>
    public static void GiveTank(int client, string name, string vehicle = "armorcar", string looks = "")
    {
        var chosen = new VehicleData(vehicle) { decal = looks, skin = looks };
        Match.CreatePlayerTank(
            0, NetServer.Connections[client], new PlayerCard(chosen, name, Color.White, UserId: name + "'s id"),
            takesPart: Match.state == GameState.Playing);
    }

    /// <summary>Places a vehicle without a player on the server, as maps do.</summary>
    public static void PlaceVehicle()
    {
        var spawner = new SceneObject("spawner").Add(new NetworkSpawnVehicle { m_VehicleID = "rhino" });
        _ = new SceneObject("point", spawner.Object) { Position = new Vector3(0, 0.1f, 0) };
        spawner.Spawn();
    }

    /// <summary>Places a gun stand that belongs to a tank, on the server.</summary>
    public static void PlaceGun(string owner)
    {
        var gun = Pool.Require(Util.k_Pool).Take(GunStand.Template, new Vector3(0, 0.1f, 0));
        gun.Require<mg_stand>().SetLeader(Tank(owner).m_Instance);
        NetServer.Spawn(gun);
    }

    /// <summary>Makes this client reconnect by itself when it loses the connection.</summary>
    public static void Insist() =>
        Scenes.FindFirst<GameNetworkManager>()!.m_GameRoom = new SceneObject("Room").Add<KvLanvexGameRoom>();

    /// <summary>Places hay on the server.</summary>
    public static void PlaceHay() =>
        NetServer.Spawn(Pool.Require(Util.k_Pool).Take(Ironvale.Content.Maps.Building.Cover.Hay, new Vector3(0, 0, 8)));

    /// <summary>Breaks the hay on the server.</summary>
    public static void BreakHay() =>
        Scenes.FindFirst<BreaksApart>()!.Object.Require<HealthCustom>().TakeDamage(1000, null, Weapon.none);

    public static bool HayStands => Scenes.FindFirst<BreaksApart>()!.Whole.Active;

    /// <summary>Plants a wood in the north-east. Every device needs it before its match begins.</summary>
    public static void PlantTrees()
    {
        var tree = new LooseProp([], new Vector3(0.6f, 3, 0.6f), 140, Substance.Plant);
        for (var i = 0; i < 25; i++)
            tree.Place(new Vector3(12 + i % 5 * 2.5f, 0, 12 + i / 5 * 2.5f), Quaternion.Identity, look: null);
    }

    /// <summary>Fells one more tree on the server and returns its number.</summary>
    public static int FellTree()
    {
        var number = Array.FindLastIndex(Treetops, static top => top.Y > 2.9f);
        Scenes.FindAll<ImpactedEfect>()[number].Topple(Vector3.UnitX);
        return number;
    }

    /// <summary>The places of the treetops.</summary>
    public static Vector3[] Treetops =>
        [.. Scenes.FindAll<ImpactedEfect>().Select(static tree => tree.Position + tree.Object.Up * 3)];

    /// <summary>Places the train on the server.</summary>
    public static void PlaceTrain() => NetServer.Spawn(Pool.Require(Util.k_Pool).Take(SlagTrain.Template));

    /// <summary>The place of the train's locomotive. It is below the ground while no train is on the map.</summary>
    public static Vector3 Locomotive => Scenes.FindFirst<SlagTrain>()!.m_cars[0].Position;

    /// <summary>The gun stands with their owners, and whether they look for enemies on this device.</summary>
    public static string Guns => string.Join(", ", Scenes.FindAll<mg_stand>().Select(static gun =>
        $"{GameManager.FindTankByInstance(gun.owner)?.GetName() ?? "nobody"}'s{(gun.InUse ? ", fights" : "")}"));

    public static void Kill(string victim, string killer) =>
        Tank(victim).m_Health!.TakeDamage(1e6f, Tank(killer).m_Instance, Weapon.TankMine);

    /// <summary>Gives a player the kill that decides the match, on the server.</summary>
    public static void Win(string name)
    {
        while (Tank(name).m_Score < Match.rulesProcessor!.ScoreTarget - 1)
            Tank(name).IncrementScore();
        Kill(GameManager.s_Tanks.First(static tank => tank.m_IsBot && tank.IsAlive).GetName(), name);
    }

    /// <summary>Makes a player shoot down a helicopter, on the server.</summary>
    public static void ShootDownHelicopter(string killer)
    {
        var heli = Pool.Require(Util.k_Pool).Take(AttackHelicopter.Template, new Vector3(0, 9, 0));
        NetServer.Spawn(heli);
        heli.Require<Health>().TakeDamage(1e6f, Tank(killer).m_Instance, Weapon.TankShell);
    }

    /// <summary>Credits the successes of this client's tank, such as kills, to the profile of this client's player.</summary>
    public static void PlayFor(string name) =>
        Tank(name).m_PlayerIdentity!.m_UserID.Value = PlayerDataManager.Instance!.CurrentUserID;

    /// <summary>The achievements of this client's player.</summary>
    public static string Achievements =>
        string.Join(", ", PlayerDataManager.Instance!.GetUnlockAchievements().Select(static one => one.ID));

    /// <summary>The signs that float over the battlefield on this client.</summary>
    public static string Signs => string.Join(", ", Scenes.FindAll<FloatingSign>().Select(static sign => sign.m_Text.Text));

    /// <summary>Requests a new life for this client's tank, with the given vehicle.</summary>
    public static void ComeBack(float shield = 0, string vehicle = "", string looks = "") =>
        GameManager.s_Tanks.First(static tank => tank.m_PlayerIdentity!.IsLocalPlayer)
            .m_PlayerIdentity!.CallCmdSpawnPlayerTank(vehicle, looks, looks, 100, NetworkUtil.Compress(shield));

    /// <summary>Gives this client's player a vehicle with upgrades.</summary>
    public static void Own(string vehicle, params string[] upgrades)
    {
        var player = PlayerDataManager.Instance!;
        player.SetTankUnlocked(vehicle, pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        foreach (var name in upgrades)
        {
            IItemUpgrade[] mine = [];
            player.AddNonConsumableItems(
                vehicle, UpgradeLibrary.nonConsumableList.FindByName(name), ref mine, "test", pAutoSave: false);
        }
    }

    /// <summary>The upgrades of a tank's armour and rate of fire on this device.</summary>
    public static (float Armour, float FireRate) Upgrades(string name) =>
        (Tank(name).m_Health!.addOnArmor, Tank(name).m_Shooting!.addFiresPerSecond);

    /// <summary>Keeps crates and visiting helicopters away from the match, on the server.</summary>
    public static void KeepOthersOut()
    {
        // Crates can bring guns and helicopters.
        CrateSpawner.Instance!.DeactivateSpawner();
        Scenes.FindFirst<Visitor>()!.Object.Destroy();
    }

    /// <summary>Lets a bot drive the tank of a player whose connection is lost, on the server.</summary>
    public static void Keep(string name, string secret) =>
        Match.ChangePlayerToBot(
            Tank(name).m_Instance, new LanvexSvmPlayer(Tank(name).m_PlayerIdentity!.Net.Owner!, name, secret, 1));

    public static void GiveBack(int client, string secret) =>
        Match.ChangeControlBackToPlayer(0, new LanvexSvmPlayer(NetServer.Connections[client], "", secret, 1));

    public static (int X, int Z) Place(string name) =>
        ((int)Tank(name).m_Instance.Position.X, (int)Tank(name).m_Instance.Position.Z);

    /// <summary>
    /// On the server: returns the tank to the battle at that one of the first eight spawn points that is farthest from it.
    /// Returns the point's number.
    /// </summary>
    public static short PutElsewhere(string name)
    {
        var points = Enumerable.Range(0, 8).Select(static i => (short)i);
        var farthest = points.MaxBy(i => DistanceTo(name, i));
        Match.RespawnTank(Tank(name), enableTank: true, 0, shield: 0, randomPoint: false, farthest);
        return farthest;
    }

    /// <summary>Lets the player of a destroyed tank choose its next vehicle, which will have a shield, on the server.</summary>
    public static void OfferReturn(string name, float shield) =>
        Match.RespawnTank(Tank(name), enableTank: true, respawnTime: 5, shield, randomPoint: true, spawnPointIndex: -1);

    public static float DistanceTo(string name, short spawnPoint) =>
        Vector3.Distance(Tank(name).m_Instance.Position, SpawnManager.Instance!.GetSpawnPointByIndex(spawnPoint).Position);

    public static (string Vehicle, string Decal, string Skin) Look(string name) =>
        (Tank(name).m_LandVehicle!.vehicleID, Tank(name).m_PlayerIdentity!.decal, Tank(name).m_PlayerIdentity!.skin);

    public static float Shield(string name) => Tank(name).m_Health!.shieldLevel;

    /// <summary>
    /// Describes what is visible on the battlefield: tanks, with the values of the bars above them in per cent, and shields, with
    /// their strength and width.
    /// </summary>
    public static string Sights()
    {
        var tanks = GameManager.s_Tanks.Where(static tank => tank.m_LandVehicle!.render!.Object.ActiveInTree)
            .Select(static tank => $"{tank.GetName()} {BarOf(tank):0}");
        var shields = Scenes.FindAll<shield>().Where(static one => one.value > 0).Select(static one =>
            $"{GameManager.FindTankByInstance(one.owner)?.GetName()}'s {one.value:0} {one.Object.LocalScale.X:0}");
        return string.Join(", ", tanks.Concat(shields).Order());
    }

    private static float BarOf(TankManager tank)
    {
        var bar = tank.m_Instance.GetInTree<UIHealthBar>()!.Object.GetInTree<Slider>()!;
        return bar.Value / bar.Maximum * 100;
    }

    /// <summary>Damages a tank on the server.</summary>
    public static void Hurt(string name, float amount) => Tank(name).m_Health!.TakeDamage(amount, null, Weapon.none);

    /// <summary>Returns the sound of a vehicle's engine on this device.</summary>
    public static string EngineSound(string name) => Tank(name).m_LandVehicle!.m_MovementAudio!.Clip!.Name;

    /// <summary>Repairs a tank and returns whether it was damaged.</summary>
    public static bool HealWounds(string name)
    {
        var health = Tank(name).m_Health!;
        var isHurt = health.currentHealth < health.GetStartingHealth() - 0.1f;
        if (isHurt)
            health.RestoreHealth(health.GetStartingHealth());
        return isHurt;
    }

    public static TankManager Tank(string name) => GameManager.s_Tanks.First(tank => tank.GetName() == name);

    /// <summary>Describes the match's state and its tanks, on which all devices must agree.</summary>
    public static string Describe() =>
        $"{Match.state}->{Match.nextState}: " + string.Join(", ", GameManager.s_Tanks.Select(Describe).Order());

    public static string Leaderboard() =>
        string.Join(", ", Match.lastLeaderboard.Select(static row => $"{row.position}. {row.Description} {row.Score}"));

    public static List<string> Scores() =>
        [.. GameManager.s_Tanks.Select(static tank => $"{tank.GetName()} {tank.m_Score}")];

    private static string Describe(TankManager tank) =>
        $"{tank.GetName()}{(tank.m_IsBot ? " (bot)" : "")}{(tank.IsAlive ? "" : " dead")}"
            + $"{(tank.m_enabledMoviment ? " moves" : "")} {tank.m_PlayerIdentity!.m_PlayerNumber.Value}";

    private sealed class SilentSession : NetSession
    {
        protected override void OnClientConnected(NetConnection connection) { }
    }
}
