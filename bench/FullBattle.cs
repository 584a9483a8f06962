using System.Numerics;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>
/// Twelve tanks that follow their navigation agents through a ruined town of 2,000 boxes, forty animated soldiers whose limbs are
/// physical bodies, and twenty shells in the air.
/// </summary>
public sealed partial class FullBattle : Measurement
{
    private const int Seconds = 60;

    private static readonly TreeAsset Stroll = TreeAsset.Read(
        "stroll", """{ "variables": { "Speed": "float" }, "run": { "Wander": { "wanderDistance": 15, "speed": "$Speed" } } }""");

    public override string Question => "How fast does a battle with infantry run, the game's own rules aside?";

    public override void Run()
    {
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        BuildTown(ruins: 100, shapes: 20);
        GameLoop.Step();
        var tanks = Enumerable.Range(0, 12).Select(_ => BuildTank()).ToList();
        var soldiers = Enumerable.Range(0, 40).Select(BuildSoldier).ToList();
        for (var i = 0; i < 20; i++)
            BuildShell();
        WarmUp();
        var before = tanks.Concat(soldiers).ToDictionary(unit => unit, unit => unit.Require<Way>().Metres);
        var quietFrames = 0;
        var (seconds, bytes) = CostOf(() =>
        {
            for (var frame = 0; frame < Seconds * 60; frame++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                GameLoop.Step();
                quietFrames += allocated == GC.GetAllocatedBytesForCurrentThread() ? 1 : 0;
            }
        });
        Report("simulated seconds per second of processor time", Seconds / seconds, "x", "20 or more");
        Report("bytes allocated per frame", bytes / (Seconds * 60.0), "B", "0");
        Report("frames that allocate nothing", quietFrames * 100.0 / (Seconds * 60), "%", FirstTouches);
        Report("metres driven by each tank", tanks.Average(tank => tank.Require<Way>().Metres - before[tank]), "m");
        Report(
            "metres walked by each soldier", soldiers.Average(soldier => soldier.Require<Way>().Metres - before[soldier]), "m");
    }

    private static void BuildTown(int ruins, int shapes)
    {
        Battlefield.BuildGround(cells: 64, cell: 2);
        var random = new RandomSource(7);
        for (var i = 0; i < ruins; i++)
        {
            // Every ruin has its own plot, with streets between them.
            var centre = Battlefield.OnGround(i % 10 * 12 - 54 + random.Between(-1, 1), i / 10 * 12 - 54 + random.Between(-1, 1));
            for (var j = 0; j < shapes; j++)
            {
                var place = centre + new Vector3(random.Between(-1.5f, 1.5f), random.Between(0, 3), random.Between(-1.5f, 1.5f));
                new SceneObject("stone") { Position = place, Rotation = Rotations.FromEuler(0, random.Between(0, 360), 0) }
                    .Add(new BoxCollider { Size = new Vector3(random.Between(0.5f, 2), 2, random.Between(0.5f, 2)) });
            }
        }
        for (var side = 0; side < 4; side++)
        {
            new SceneObject("border") { Rotation = Rotations.FromEuler(0, side * 90, 0) }
                .Add(new BoxCollider { Centre = new Vector3(0, 0, 63), Size = new Vector3(128, 20, 2) });
        }
        new SceneObject("walkable").Add<WalkableGround>();
    }

    private static SceneObject BuildTank()
    {
        var tank = Battlefield.BuildTank(PickPlace(2) + Vector3.UnitY);
        tank.Add(new NavigationAgent { Radius = 2, MovesObject = false, TurnsObject = false });
        tank.Add<Driver>();
        tank.Add<Way>();
        Send(tank, speed: 8);
        return tank;
    }

    private static void Send(SceneObject unit, float speed)
    {
        var tree = unit.Add<BehaviourTree>();
        tree.Asset = Stroll;
        tree.Set("Speed", speed);
        tree.Start();
    }

    private static Vector3 PickPlace(float radius)
    {
        while (true)
        {
            var x = RandomSource.Shared.Between(-55, 55);
            var z = RandomSource.Shared.Between(-55, 55);
            if (NavigationMesh.Current.FindNearest(Battlefield.OnGround(x, z), 1, out var place, radius))
                return place;
        }
    }

    /// <summary>Drives the tank after its navigation agent, and moves the agent back when the tank can't keep up.</summary>
    private sealed class Driver : Component
    {
        private NavigationAgent agent = null!;
        private Body body = null!;

        protected override void OnCreated()
        {
            agent = Object.Require<NavigationAgent>();
            body = Object.Require<Body>();
        }

        protected override void OnFrame()
        {
            if (Vector3.Distance(agent.NextPosition, Position) > agent.Radius)
                agent.NextPosition = Position;
            if (Vector3.Distance(agent.NextPosition, Position) > agent.Radius)
                agent.Teleport(Position);
        }

        protected override void OnPhysicsStep()
        {
            if (!agent.HasPath || agent.DesiredVelocity == Vector3.Zero)
                return;
            var wish = Vector3.Normalize(agent.DesiredVelocity);
            var drive = Vector3.Dot(wish, Object.Forward);
            var turn = Vector3.Dot(wish, Object.Right);
            body.MoveTo(Position + Object.Forward * (drive * agent.Speed * Clock.PhysicsStep));
            body.TurnTo(Rotation * Rotations.FromEuler(0, turn * 120 * Clock.PhysicsStep, 0));
        }
    }

    /// <summary>Counts the metres that its object really moves.</summary>
    private sealed class Way : Component
    {
        private Vector3 last;

        public double Metres { get; private set; }

        protected override void OnEnabled() => last = Position;

        protected override void OnFrame()
        {
            Metres += Vector3.Distance(Position, last);
            last = Position;
        }
    }
}
