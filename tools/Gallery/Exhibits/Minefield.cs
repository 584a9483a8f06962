/*
 * Runs a small battlefield without a match: Show starts a host session, lays flat ground and
 * spawns five tanks. A Wanderer on each tank steers it around the middle and revives it after
 * death, while one Sower keeps taking mines and pick-ups from the shared pool and spawning them in
 * the tanks' way. Pools, inventory and session are set up before the tanks and the Sower, which
 * rely on them.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Content.Models;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Tanks drive round and round over ground where new mines and pick-ups keep appearing.</summary>
public class Minefield : Exhibit
{
    /// <summary>
    /// One colour for each tank, picked by its number, so there must be at least as many as Show
    /// adds.
    /// </summary>
    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x8C6BB8, 0x4FA38C];

    public override string About => "tanks among mines, pick-ups and the coins of the dead";

    /// <summary>
    /// Long enough for the Sower to put out about two dozen things: a dozen at once and then one
    /// every 0.8 seconds.
    /// </summary>
    public override float SecondsBeforePicture => 9.2f;

    public override void Show()
    {
        GameLayers.Define();
        GameLayers.LetShotsPass();
        new SceneObject(Util.k_Pool).Add<Pool>();
        new SceneObject(DecalPool.k_Pool).Add<Pool>();
        new SceneObject("Events").Add<TimeEventManager>();
        new SceneObject("Inventory").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        // The host must be started before AddTank and the Sower hand their objects to
        // NetServer.Spawn.
        new SceneObject("Session").Add(new NetSession { IsOpenToOthers = false }).StartHost();
        AddGround();
        for (var i = 0; i < 5; i++)
            AddTank(i);
        new SceneObject("Sower").Add<Sower>();
        var rotation = Rotations.FromEuler(42, 34, 0);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 9.5f;
        camera.Background = Color.FromRgb(0xECE2D0);
        camera.ShowsGroundMarks = true;
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0, -80), rotation), rotation);
        camera.Object.Add<AudioListener>();
    }

    private static void AddGround()
    {
        // The box is 2 metres high and its middle lies at -1, so its top is at 0, level with the
        // flat grass mesh and the height at which things are sown.
        var ground = new SceneObject("Ground") { Layer = GameLayers.Ground, Position = new Vector3(0, -1, 0) };
        ground.Add(new BoxCollider { Size = new Vector3(200, 2, 200) });
        ground.Add(new RegMaterialEfect { material = MaterialEfect.Ground, craterPrefab = Craters.Earth });
        var mesh = new MeshBuilder().Vary(0.03f)
            .Ground(new HeightField(90, 90, 2, (_, _) => 0), (_, _) => Color.FromRgb(0x9DAA63));
        new SceneObject("Grass").Add(new MeshRenderer { Mesh = mesh.Build("grass"), Material = Material.Ground });
    }

    private static void AddTank(int number)
    {
        // The tanks stand 72 degrees apart, from 4 to 8 metres from the middle, each turned a
        // further 90 degrees so that it starts along a circle instead of outwards. Tank 1 is 5
        // metres away at 72 degrees.
        var turn = Rotations.FromEuler(0, number * 72, 0);
        var tank = BattleTank.Template.Place(
            Vector3.Transform(new(0, 0, 4 + number), turn),
            turn * Rotations.FromEuler(0, 90, 0),
            prepare: tank =>
            {
                // The model, the explosion and the Wanderer are given in prepare, so the tank has
                // them before it is spawned.
                tank.Require<LandVehicle>().m_PrefabRender = Badger.Model;
                tank.Require<Health>().m_ExplosionPrefab = Blasts.VehicleDeath;
                tank.Add<Wanderer>();
            });
        NetServer.Spawn(tank);
        // There is no match here that would let it take part.
        tank.Require<LandVehicle>().Enable();
        var player = tank.Require<PlayerIdentity>();
        player.m_Color.Value = Color.FromRgb(Paints[number]);
        player.durability = 100;
    }

    /// <summary>Drives about and comes back after each death.</summary>
    private sealed class Wanderer : Component
    {
        private const float TimeDead = 3;

        /// <summary>
        /// Each death starts a new run of ComeBack, so the tank returns as often as it dies.
        /// </summary>
        protected override void OnCreated() => Object.Require<Health>().onDeath += (_, _) => StartRoutine(ComeBack());

        protected override void OnFrame()
        {
            var vehicle = Object.Require<LandVehicle>();
            vehicle.m_MovementInputValue = 0.6f;
            // The middle of the field is the origin, so -Position points home, and home is the
            // angle by which the tank is off that course.
            var home = Rotations.Angle(Object.Forward, -Position);
            // A tank at x = 10 that faces along z has the middle on its left: the product is 10,
            // isRight is false and the tank turns with -0.6.
            var isRight = Vector3.Dot(Object.Right, Position) < 0;
            // Steers back only beyond 9 metres and when more than 20 degrees off course. Otherwise
            // it sways gently, and the Id shifts the sine so that the tanks do not sway in step.
            vehicle.m_TurnInputValue = Position.Length() > 9 && home > 20
                ? isRight ? 0.6f : -0.6f
                : 0.1f * MathF.Sin((float)Clock.GameTime + Object.Id);
        }

        /// <summary>
        /// Keeps the vehicle disabled for TimeDead seconds, then enables it and resets its health.
        /// Nothing here moves it.
        /// </summary>
        private IEnumerator<Wait?> ComeBack()
        {
            var vehicle = Object.Require<LandVehicle>();
            vehicle.Disable();
            yield return Wait.Seconds(TimeDead);
            vehicle.Enable();
            Object.Require<Health>().SetDefaults();
        }
    }

    /// <summary>Keeps the field full.</summary>
    private sealed class Sower : Component
    {
        /// <summary>
        /// Taken in turn, so the field gets four mines for every two pick-ups.
        /// </summary>
        private static readonly Template[] Kinds =
        [
            MineTemplates.TankMine, MineTemplates.MineMagnetic, MineTemplates.MineSeek, MineTemplates.MineProximity,
            PickupTemplates.Ammunition, PickupTemplates.Shield,
        ];

        protected override void OnFirstFrame() => StartRoutine(Sow());

        private static IEnumerator<Wait?> Sow()
        {
            // Never ends by itself. The first twelve rounds, two of each kind, yield null instead
            // of waiting 0.8 seconds, so the field fills quickly at the start.
            for (var i = 0; ; i++)
            {
                var pool = Pool.Require(Util.k_Pool);
                // The flat spot's Y becomes z on the ground. At up to 12 metres, things also land
                // outside the 9 metres at which tanks turn back.
                var spot = RandomSource.Shared.InDisc() * 12;
                var thing = pool.Take(Kinds[i % Kinds.Length], new(spot.X, 0, spot.Y));
                // A thing without an Explosion has nothing to activate and is spawned as it is.
                thing.Get<Explosion>()?.ActivateWeapon();
                NetServer.Spawn(thing);
                yield return i < 12 ? null : Wait.Seconds(0.8);
            }
        }
    }
}
