/*
 * Builds a small playable world without a match: services and a network host, hilly land with
 * props, a camera, and four tanks. The first tank goes to the local player and the other three to
 * bots. The order in Show matters: the host has to run before a tank can be tied to the local
 * connection, and the land has to exist before heights can be read from it. One height field
 * serves for the picture, the collisions and the placing of props and tanks, so these agree.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Effects;
using Ironvale.Content.Scenes;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// A tank to drive over hills, with three bots to fight: arrows drive, WASD aim, Space fires. A gamepad works as well, and so
/// does a touch screen with the start option "-touch".
/// </summary>
public class Drive : Exhibit
{
    private const float Size = 120;

    /// <summary>
    /// The index is the tank's number: entry 0 is the player's and the rest are the bots'. The loop
    /// in Show counts to 4, so both have to change together.
    /// </summary>
    private static readonly (string Vehicle, int Paint)[] Drivers =
    [
        ("armorcar", 0x4E8AD0), ("hornet", 0xDE5B44), ("rhino", 0xE8B23A), ("porcupine", 0x6F9A4E),
    ];

    public override string About => "drive a tank over hills, with bots to fight";

    public override float SecondsBeforePicture => 6;

    public override void Show()
    {
        GameLayers.Define();
        KvQueueRunner.Initialize();
        PlaceServices();
        var land = PlaceLand();
        PlaceCamera();
        new SceneObject("Walkable").Add<WalkableGround>();
        for (var i = 0; i < 4; i++)
        {
            // The player starts in the centre. The bots stand 34 metres away at 120, 240 and 360
            // degrees, which makes an even triangle around it.
            var at = Vector3.Transform(new Vector3(0, 0, i == 0 ? 0 : 34), Rotations.FromEuler(0, i * 120, 0));
            // The extra metre lifts the tank clear of the ground at its centre, since the land may
            // slope beneath it.
            PlaceTank(land.On(at.X, at.Z) + Vector3.UnitY, i);
        }
    }

    private static void PlaceServices()
    {
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        // This is the player's vehicle, the first entry of Drivers.
        services.Add<PlayerDataManager>().SetTankUnlocked("armorcar", true, "gallery", "", pRestore: true, pAutoSave: false);
        services.Add<MyInputManager>();
        TouchControls.Place();
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
    }

    private static HeightField PlaceLand()
    {
        var land = new HeightField(Size, Size, 2, static (x, z) =>
        {
            var hills = 2.2f * MathF.Sin(x / 13) * MathF.Cos(z / 11) + 0.5f * MathF.Sin(x / 4.3f + z / 6.1f);
            // Raises a wall at the edge that keeps tanks on the land. It is 0 up to 52 metres from
            // the centre along either axis; at 60 it is 8, which adds 8 * 8 * 0.35 = 22.4 metres.
            var rim = MathF.Max(0, MathF.Max(MathF.Abs(x), MathF.Abs(z)) - Size / 2 + 8);
            return hills + rim * rim * 0.35f;
        });
        // Slopes steeper than about 31 degrees, where the normal's Y is below 0.86, start from
        // grey instead of green. Height then blends in the lighter colour: a quarter at height 0,
        // and all of it from 6.25 upwards.
        var mesh = new MeshBuilder().Vary(0.04f).Ground(land, static (at, normal) =>
            Color.Lerp(
                Color.FromRgb(normal.Y < 0.86f ? 0xA39A88 : 0x8DB35C),
                Color.FromRgb(0xB3C46F),
                Math.Clamp(0.25f + at.Y * 0.12f, 0, 1)));
        var ground = new SceneObject("Ground") { Layer = GameLayers.Ground };
        ground.Add(new MeshRenderer { Mesh = mesh.Build("hills"), Material = Material.Ground });
        var (vertices, indices) = land.ToTriangles();
        ground.Add(new MeshCollider { Vertices = vertices, Indices = indices });
        ground.Add(new RegMaterialEfect { material = MaterialEfect.Ground, craterPrefab = Craters.Earth });
        var random = new RandomSource(3);
        // Every third prop is a rock, so there are up to 24 rocks and 46 trees.
        for (var i = 0; i < 70; i++)
            PlaceProp(land, random, i % 3 == 0);
        return land;
    }

    private static void PlaceProp(HeightField land, RandomSource random, bool isRock)
    {
        var x = random.Between(-50, 50);
        var z = random.Between(-50, 50);
        var size = random.Between(0.8f, 2);
        // Keeps the player's starting place clear. Such a prop is left out, not moved, so fewer
        // than 70 may stand.
        if (new Vector2(x, z).Length() < 6)
            return;
        var prop = new SceneObject(isRock ? "Rock" : "Tree") { Layer = GameLayers.Environment, Position = land.On(x, z) };
        // A rock's box reaches from half its size below the ground to 1.1 times its size above,
        // which leaves no gap on a slope. A tree's box covers just a thin trunk up to 4 metres, so
        // the branches block nothing.
        prop.Add(isRock
            ? new BoxCollider
            {
                Centre = new Vector3(0, size * 0.3f, 0),
                Size = new Vector3(size * 1.5f, size * 1.6f, size * 1.5f),
            }
            : new BoxCollider { Centre = new Vector3(0, 2, 0), Size = new Vector3(0.5f, 4, 0.5f) });
        var mesh = isRock
            ? new MeshBuilder().Plain(0x9B958C).Rock(default, size)
            : new MeshBuilder().Plain(0x3F7F4A).Conifer(default, 4 + size);
        prop.Add(new MeshRenderer { Mesh = mesh.Build(prop.Name) });
    }

    private static void PlaceCamera()
    {
        var rig = new SceneObject("CameraRig") { Rotation = Rotations.FromEuler(42, 34, 0) };
        // The camera hangs 80 metres back along the rig's own axis, so moving the rig shifts the
        // view without changing its angle.
        var camera = new SceneObject("Camera", rig) { LocalPosition = new Vector3(0, 0, -80) }.Add<Camera>();
        camera.ShowsGroundMarks = true;
        camera.Background = Color.FromRgb(0xC9D8A0);
        camera.Object.Add<AudioListener>();
        rig.Add(new CameraControl { m_MinSize = 12 });
    }

    private static void PlaceTank(Vector3 at, int number)
    {
        var tank = BattleTank.Template.Place(at);
        var vehicle = tank.Require<LandVehicle>();
        // Relies on the host that PlaceServices started; without it there is no local connection
        // to own the tank.
        if (number == 0)
            NetServer.SetPlayer(NetServer.LocalConnection!, 0, tank);
        else
            NetServer.Spawn(tank);
        vehicle.vehicleID = Drivers[number].Vehicle;
        vehicle.enableMoveTurrent = true;
        vehicle.SetupDustTrail(TerrainDust.Grass);
        var player = tank.Require<PlayerIdentity>();
        player.m_Color.Value = Color.FromRgb(Drivers[number].Paint);
        player.durability = 100;
        tank.Require<BotMove>().configBotOrPlayer(number != 0);
        // Bots are driven by their behaviour tree and stop here, so the camera follows and the
        // input controls the player's tank alone.
        if (number != 0)
        {
            tank.Require<BehaviourTree>().Start();
            return;
        }
        CameraControl.addLocalPlayer(tank.Require<Health>());
        tank.Require<PlayMove>().enableMoviment = true;
        tank.Require<MyInput>().MakeVisibleInvisibleTouchBtns();
    }
}
