using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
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
/// A battlefield. A map's own class says how large it is and where tanks appear, and builds the scenery; what every match
/// needs besides stands here. It is offered as soon as one of the files beside this one names its class as a scene.
/// </summary>
public abstract class BattleMap : Scene
{
    // A tank fits into it, and its neighbour's zone doesn't reach it.
    private static readonly Vector3 SpawnZone = new(6, 4, 6);

    // Metres from the middle of the picture to its top: what a lonely tank sees.
    private const float SmallestView = 12;

    // Metres between a tank and the picture's edge, where the display lies.
    private const float EdgeRoom = 8;

    // No ground lies so low, nor does the zone of a mine reach there. What falls is fast, so the abyss is deep.
    private const float AbyssTop = -20;
    private const float AbyssDepth = 200;
    private const float AbyssMargin = 300;

    // Until the results of a battle go by themselves. Those of a level wait for the player's choice.
    private const int SecondsToRead = 15;
    private const int MostSecondsToRead = 600;

    // As one looks down at a table.
    private static readonly Quaternion ViewDirection = Rotations.FromEuler(42, 34, 0);

    /// <summary>The part of the ground that is played on, seen from above.</summary>
    public abstract Rect Bounds { get; }

    /// <summary>
    /// Metres of land beyond the bounds that the camera may show, so that whoever stands at the edge sees ahead.
    /// </summary>
    protected virtual float Outskirts => 0;

    /// <summary>
    /// Where tanks appear, on the ground and at least seven metres apart, and the direction in which they look, in degrees from
    /// north. Twelve can play, and some places more are needed, since one is taken until its tank has left it.
    /// </summary>
    protected abstract IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; }

    /// <summary>Of those, the ones that this match uses: a level of the campaign has a start of its own.</summary>
    protected virtual IReadOnlyList<(Vector3 At, float Heading)> Starts => SpawnPlaces;

    /// <summary>
    /// What the match's server puts there for everybody, on the ground: pick-ups, and cover that breaks. The heading is in
    /// degrees from north.
    /// </summary>
    protected virtual IEnumerable<(Template What, Vector3 At, float Heading)> Things => [];

    /// <summary>Soldiers who are there from the beginning.</summary>
    protected virtual IEnumerable<Squad> Squads => [];

    /// <summary>
    /// Where soldiers come from who fight each other and everybody else for the whole match, on the ground; none for a map
    /// without them.
    /// </summary>
    protected virtual IReadOnlyList<Vector3> MilitaryPosts => [];

    /// <summary>The same for robbers.</summary>
    protected virtual IReadOnlyList<Vector3> RobberPosts => [];

    /// <summary>Whose soldiers come from the <see cref="MilitaryPosts"/>.</summary>
    protected virtual SoldierType Garrison => SoldierType.Military;

    /// <summary>Whether crates fall from the sky.</summary>
    protected virtual bool HasCrates => true;

    /// <summary>What vehicles stir up here.</summary>
    protected virtual Template Dust => TerrainDust.Grass;

    /// <summary>What explosions leave on the ground here.</summary>
    protected virtual Template Crater => Craters.Earth;

    private static bool IsLevel => GameSettings.Instance is { isSinglePlayer: true };

    private static bool IsOnline => GameSettings.Instance is { isOnline: true };

    /// <summary>Whether this device runs the match's server, because nobody else does.</summary>
    protected virtual bool IsHostedHere => !IsOnline;

    /// <summary>
    /// Builds what one sees, with colliders on the layer "Ground" for what is driven on and on "Environment" for what stands in
    /// the way. Each value ends a frame's share and tells how much is done, from 0 to 1.
    /// </summary>
    public abstract IEnumerable<float> BuildScenery();

    /// <summary>Sets sun, sky and haze, and the colour beyond the edge of the map.</summary>
    public virtual void Light(Camera camera) => camera.Background = Color.FromRgb(0xECE2D0);

    /// <summary>Who is there besides the tanks. Levels of the campaign have guards and goals of their own instead.</summary>
    protected virtual void PlaceUnits()
    {
        foreach (var squad in Squads)
            squad.Place();
        GunPost.Place([.. MilitaryPosts, .. RobberPosts]);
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

    /// <summary>Lets shots know the ground, unless it says already what it is made of, as water does.</summary>
    private void Surface(SceneObject part)
    {
        if (part.Layer == GameLayers.Ground && part.GetInAncestors<RegMaterialEfect>() is null)
            part.Add(new RegMaterialEfect { material = MaterialEfect.Ground, craterPrefab = Crater });
    }

    /// <summary>Whatever falls through the ground or over the edge of the land is removed there, instead of falling for ever.</summary>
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
            var spawner = new SceneObject(kind.Key.Name + "s");
            spawner.Add(new NetworkSpawnPrefabInChield { m_PreFab = kind.Key });
            foreach (var (_, at, heading) in kind)
                new SceneObject("Place", spawner).SetPose(at, Rotations.FromEuler(0, heading, 0));
        }
    }

    private CameraControl PlaceCamera()
    {
        var rig = new SceneObject("CameraRig") { Rotation = ViewDirection };
        var eye = new SceneObject("Camera", rig) { LocalPosition = new Vector3(0, 0, -80) };
        var camera = eye.Add(new Camera { ShowsGroundMarks = true });
        Light(camera);
        new SceneObject("Ears", rig).Add<AudioListener>();
        rig.Add<ConfigAudioListen>();
        var shown = new Rect(
            Bounds.X - Outskirts, Bounds.Y - Outskirts, Bounds.Width + 2 * Outskirts, Bounds.Height + 2 * Outskirts);
        rig.Add(new BoundsCamera { bounds = BoundsCamera.Around(shown, ViewDirection) });
        if (KvSystemInfo.IsTouchSuported())
            rig.Add<UIAccelerometerCam>();
        return rig.Add(new CameraControl { m_MinSize = SmallestView, m_ScreenEdgeBuffer = EdgeRoom });
    }

    private void PlaceMatch(CameraControl camera)
    {
        new SceneObject(GameConsts.PoolName).Add<Pool>();
        new SceneObject(GameConsts.PoolSceneName).Add<Pool>();
        new SceneObject("Templates").Add(new RegisterPoolNetwork { m_Prefab = [.. GameTemplates.All] });
        new SceneObject("Minds").Add<ExternalPoolBehavior>();
        if (HasCrates)
            new SceneObject("Crates").Add(Supplies.Spawner());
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
        if (match.Get<AssingObjetiveArea>() is { } stages)
            WayArrow.Place(camera, stages);
    }

    /// <summary>What decides who comes when: in a level its stages, elsewhere the strength of two sides.</summary>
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
        // Each knows whether its process is a game server or a player's.
        network.Add<KvLanvexServerStarter>();
        network.Add(new KvLanvexRoomConnector
        {
            m_ConnectionFailedScene = LobbyManager.lobbyScene,
            m_DisconnectedScene = LobbyManager.lobbyScene,
        });
        new SceneObject("Terminator").Add(new KvLanvexGameTerminator { Room = room });
    }
}
