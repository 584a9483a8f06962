using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Trees;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Rooms;

namespace Ironvale.Content.Maps;

/// <summary>
/// The base of all battlefields. A map's own class gives its size and the places where tanks appear, and builds the scenery. This
/// class adds everything else that a match needs. "multiplayer.json" and "singleplayer.json" in this folder list the maps, each
/// with the name of its class.
/// </summary>
public abstract class BattleMap : Scene
{
    // The size of the zone in which a tank appears. A tank fits into it, and it doesn't reach the neighbouring zones.
    private static readonly Vector3 SpawnZone = new(6, 4, 6);

    // Half the height in metres of the view around a single tank.
    private const float SmallestView = 12;

    // The space in metres between the tanks and the edge of the screen, where the match's display covers the battlefield.
    private const float EdgeRoom = 8;

    // The metres beyond the usual edges of the view that a touch screen can show.
    private const float ThumbRoom = 8;

    // The distance in metres within which units enlarge the view in a level, and the approximate greatest width of that view.
    // Levels are full of guards that wait for the player, so with the values of battles the view would always be as large as
    // possible.
    private const float LevelReach = 30;
    private const float LevelWidth = 53;

    // Enemies of a level come in small groups, so the view often changes between small and large. A larger smallest view makes
    // these changes smaller.
    private const float SmallestLevelView = 15;

    // The abyss removes what falls off the map. Its top is below all land, and so low that the spheres in which mines detect
    // vehicles don't reach it. It is very deep, so that fast falling objects can't pass through it within one step.
    private const float AbyssTop = -20;
    private const float AbyssDepth = 200;
    private const float AbyssMargin = 300;

    // Seconds until the results close by themselves after a battle, and after a level, where the player has much more time.
    private const int SecondsToRead = 15;
    private const int MostSecondsToRead = 600;

    /// <summary>The camera looks down at the map as at a model on a table.</summary>
    internal static readonly Quaternion ViewDirection = Rotations.FromEuler(42, 34, 0);

    /// <summary>The part of the ground on which the match takes place, seen from above.</summary>
    public abstract Rect Bounds { get; }

    /// <summary>
    /// The width in metres of the land beyond the bounds that the camera may show, so that a player at the edge sees ahead.
    /// </summary>
    protected virtual float Outskirts => 0;

    /// <summary>
    /// The places where tanks appear, on the ground, and their directions in degrees clockwise from north. Maps that players can
    /// choose have 16, at least twelve metres apart. A match has up to twelve players, but a place stays taken until its tank has
    /// left it.
    /// </summary>
    protected abstract IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; }

    /// <summary>The places where tanks appear in this match. Levels of the campaign have their own.</summary>
    protected virtual IReadOnlyList<(Vector3 At, float Heading)> Starts => SpawnPlaces;

    /// <summary>
    /// The things that the match's server places on the ground for all players: pick-ups, and cover that can break. Headings are
    /// in degrees clockwise from north.
    /// </summary>
    protected virtual IEnumerable<(Template What, Vector3 At, float Heading)> Things => [];

    /// <summary>The soldiers who are there from the beginning.</summary>
    protected virtual IEnumerable<Squad> Squads => [];

    /// <summary>
    /// The places on the ground where soldiers of the <see cref="Garrison"/> appear during the whole match. They fight the
    /// robbers. Those of the army also attack all tanks; the police do so only for some seconds after they were hurt or alerted.
    /// </summary>
    protected virtual IReadOnlyList<Vector3> MilitaryPosts => [];

    /// <summary>The places on the ground where robbers appear during the whole match.</summary>
    protected virtual IReadOnlyList<Vector3> RobberPosts => [];

    /// <summary>
    /// The places of gun stands, and their directions in degrees clockwise from north. Soldiers of both sides can use them. The
    /// ground around each must be level, because the gunner walks around the gun to aim.
    /// </summary>
    protected virtual IReadOnlyList<(Vector3 At, float Heading)> GunStands => [];

    /// <summary>The kind of soldiers that appears at the <see cref="MilitaryPosts"/>.</summary>
    protected virtual SoldierType Garrison => SoldierType.Military;

    /// <summary>Whether supply crates fall from the sky.</summary>
    protected virtual bool HasCrates => true;

    /// <summary>The upper ends of the ramps out of gorges, which are shown to players who have fallen into one.</summary>
    protected virtual IReadOnlyList<Vector3> WaysOut => [];

    /// <summary>The dust that vehicles raise on this map.</summary>
    protected virtual Template Dust => TerrainDust.Grass;

    /// <summary>The mark that explosions leave on the ground of this map.</summary>
    protected virtual Template Crater => Craters.Earth;

    private static bool IsLevel => GameSettings.Instance is { isSinglePlayer: true };

    private static bool IsOnline => GameSettings.Instance is { isOnline: true };

    /// <summary>
    /// Whether this process is both server and player, as in matches without a network. It is false online, even on the game
    /// server.
    /// </summary>
    public bool IsHostedHere { get; set; } = !IsOnline;

    /// <summary>
    /// Builds the visible map and its colliders: those on the layer "Ground" can be driven on, those on "Environment" are
    /// obstacles. Each returned value ends the work of one frame and tells the progress, from 0 to 1.
    /// </summary>
    public abstract IEnumerable<float> BuildScenery();

    /// <summary>Sets the sun, the sky, the haze and the colour beyond the edge of the map.</summary>
    public virtual void Light(Camera camera) => camera.Background = Color.FromRgb(0xECE2D0);

    /// <summary>
    /// Places soldiers and other units besides the tanks. Levels of the campaign place guards and goals instead.
    /// </summary>
    protected virtual void PlaceUnits()
    {
        foreach (var squad in Squads)
            squad.Place();
        var guns = new NetworkSpawnMg_stand { m_PreFab = GunStand.Template, m_MaxRotation = 120, m_StartingHealth = 70 };
        PlaceAll("GunStands", guns, GunStands);
        Visitor.Place(Bounds);
    }

    protected sealed override IEnumerable<float> Build()
    {
        foreach (var done in BuildScenery())
            yield return done * 0.9f;
        foreach (var collider in Engine.Objects.Scenes.FindAll<Collider>(includeInactive: true))
            Surface(collider.Object);
        new SceneObject("Walkable").Add(new WalkableGround { Area = Bounds });
        new SceneObject("PlayArea").Add(new PlayArea { Ground = Bounds });
        PlaceAbyss();
        PlaceSpawnPoints();
        PlaceThings();
        PlaceUnits();
        PlaceMatch(PlaceCamera());
        yield return 1;
    }

    /// <summary>
    /// Gives a ground its material, which decides the effects of hits. Parts that have a material already, such as bridges, keep
    /// it.
    /// </summary>
    private void Surface(SceneObject part)
    {
        if (part.Layer == GameLayers.Ground && part.GetInAncestors<RegMaterialEfect>() is null)
            part.Add(new RegMaterialEfect { material = MaterialEfect.Ground, craterPrefab = Crater });
    }

    /// <summary>Places a deep zone below the map that removes everything that falls into it.</summary>
    private void PlaceAbyss()
    {
        var size = new Vector3(Bounds.Width + 2 * AbyssMargin, AbyssDepth, Bounds.Height + 2 * AbyssMargin);
        var abyss = new SceneObject("Abyss")
        {
            Layer = GameLayers.IgnoreRaycast,
            Position = new Vector3(Bounds.Centre.X, AbyssTop - AbyssDepth / 2, Bounds.Centre.Y),
        };
        abyss.Add(new BoxCollider { Size = size, IsTrigger = true });
        abyss.Add<removeOnTrigger>();
    }

    private void PlaceSpawnPoints()
    {
        var manager = new SceneObject("SpawnPoints");
        manager.Add<SpawnManager>();
        foreach (var (at, heading) in Starts)
        {
            var place = new SceneObject("SpawnPoint", manager) { Layer = GameLayers.IgnoreRaycast };
            place.SetPose(at, Rotations.FromEuler(0, heading, 0));
            place.Add(new BoxCollider { Centre = Vector3.UnitY * (SpawnZone.Y / 2), Size = SpawnZone, IsTrigger = true });
            place.Add<SpawnPoint>();
        }
    }

    private void PlaceThings()
    {
        foreach (var kind in Things.GroupBy(static thing => thing.What))
        {
            PlaceAll(
                kind.Key.Name + "s", new NetworkSpawnPrefabInChield { m_PreFab = kind.Key },
                kind.Select(static thing => (thing.At, thing.Heading)));
        }
    }

    private static void PlaceAll(string name, NetworkSpawner spawner, IEnumerable<(Vector3 At, float Heading)> places)
    {
        var all = new SceneObject(name);
        all.Add(spawner);
        foreach (var (at, heading) in places)
            new SceneObject("Place", all).SetPose(at, Rotations.FromEuler(0, heading, 0));
    }

    private CameraControl PlaceCamera()
    {
        var rig = new SceneObject("CameraRig") { Rotation = ViewDirection };
        var eye = new SceneObject("Camera", rig) { LocalPosition = new Vector3(0, 0, -80) };
        var camera = eye.Add(new Camera { ShowsGroundMarks = true });
        Light(camera);
        new SceneObject("Ears", rig).Add<AudioListener>();
        rig.Add<ConfigAudioListen>();
        // On a touch screen the view reaches farther, so that a tank in a corner of the map isn't below the player's thumbs.
        var outside = Outskirts + (KvSystemInfo.IsTouchSuported() ? ThumbRoom : 0);
        var shown = new Rect(Bounds.X - outside, Bounds.Y - outside, Bounds.Width + 2 * outside, Bounds.Height + 2 * outside);
        rig.Add(new BoundsCamera { bounds = BoundsCamera.Around(shown, ViewDirection) });
        rig.Add<PlayersClearing>();
        if (KvSystemInfo.IsTouchSuported())
            rig.Add<UIAccelerometerCam>();
        var view = rig.Add(new CameraControl { m_MinSize = SmallestView, m_ScreenEdgeBuffer = EdgeRoom });
        if (IsLevel)
        {
            view.m_MaxDistanceTargets = LevelReach;
            view.m_MaxScreenSize = LevelWidth;
            view.m_MinSize = SmallestLevelView;
        }
        return view;
    }

    private void PlaceMatch(CameraControl camera)
    {
        new SceneObject(GameConsts.PoolName).Add<Pool>();
        new SceneObject(GameConsts.PoolSceneName).Add<Pool>();
        new SceneObject("Templates").Add(new RegisterPoolNetwork { m_Prefab = [.. GameTemplates.All] });
        new SceneObject("Minds").Add<ExternalPoolBehavior>();
        if (HasCrates)
            new SceneObject("Crates").Add(Supplies.Spawner(hasItems: !NoPowerUp.IsInLevel));
        new SceneObject("Quality").Add<PerformaceManager>();
        new SceneObject("Score").Add<ScoreManager>();
        PlaceNetwork();
        var match = new SceneObject("Match");
        match.Add<NetObject>();
        match.Add(new GameManager
        {
            m_DelayToReturnLob = IsLevel ? MostSecondsToRead : SecondsToRead,
            m_CameraControl = camera,
            dustTerrain = Dust,
            prefabCross = AimMark.Template,
            m_PrefabSoldier = Infantryman.Template,
            m_PrefabHeliTransport = TransportHelicopter.Template,
            m_PrefabVehicleTransport = TransportTruck.Template,
            m_AIBehaviorTree = PlaceDirector(match),
            m_SoldierTypeTeamA = Garrison,
            m_TeamASpawPoints = PlacePosts("MilitaryPosts", MilitaryPosts),
            m_TeamBSpawPoints = PlacePosts("RobberPosts", RobberPosts),
        });
        match.Add<RegisterMsg>();
        if (!IsHostedHere)
        {
            var scenery = new SceneObject("FallenScenery");
            scenery.Add<NetObject>();
            scenery.Add<FallenScenery>();
        }
        if (IsLevel || WaysOut.Count > 0)
            WayGuide.Place(camera);
        if (!IsLevel)
            WayOut.Place(WaysOut);
    }

    /// <summary>
    /// Places the behaviour tree that brings new units, if the map has one: in a level the tree that leads through its stages,
    /// the parts of the level; on other maps the one that replaces fallen soldiers.
    /// </summary>
    private BehaviourTree? PlaceDirector(SceneObject match)
    {
        if (Engine.Objects.Scenes.FindAll<ObjetiveArea>(includeInactive: true) is { Count: > 0 } stages)
        {
            var stagesTree = match.Add(new BehaviourTree { Asset = GameTrees.Stages, Enabled = false });
            match.Add(new AssingObjetiveArea { m_BehaviorTree = stagesTree, objetiveAreas = stages });
            return stagesTree;
        }
        return !IsLevel && MilitaryPosts.Count + RobberPosts.Count > 0
            ? match.Add(new BehaviourTree { Asset = GameTrees.BattleDirector, Enabled = false })
            : null;
    }

    private static SceneObject PlacePosts(string name, IReadOnlyList<Vector3> places)
    {
        var posts = new SceneObject(name);
        foreach (var at in places)
            new SceneObject("Post", posts).SetPose(at, Rotations.Look(-at with { Y = 0 }));
        return posts;
    }

    private void PlaceNetwork()
    {
        var network = new SceneObject("Network");
        var room = IsOnline ? network.Add<KvLanvexGameRoom>() : null;
        network.Add(new GameNetworkManager
        {
            m_autoStartHost = IsHostedHere,
            IsOpenToOthers = !IsHostedHere,
            m_GameRoom = room,
        });
        if (room is null)
            return;
        // Each component checks whether its process is a game server or a player's.
        network.Add<KvLanvexServerStarter>();
        network.Add(new KvLanvexRoomConnector
        {
            m_ConnectionFailedScene = LobbyManager.lobbyScene,
            m_DisconnectedScene = LobbyManager.lobbyScene,
        });
        new SceneObject("Terminator").Add(new KvLanvexGameTerminator { Room = room });
    }
}
