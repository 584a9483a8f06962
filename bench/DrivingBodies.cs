using System.Numerics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;

namespace Ironvale.Bench;

/// <summary>Twelve tanks that drive about a hilly map, bump into its walls and into each other.</summary>
public sealed class DrivingBodies : Measurement
{
    private const int Seconds = 120;

    public override string Question => "How fast does the physics of a match run?";

    public override void Run()
    {
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        BuildMap(statics: 2000);
        var tanks = Enumerable.Range(0, 12).Select(BuildTank).ToList();
        GameLoop.StepFor(10);
        var (seconds, bytes) = CostOf(() => GameLoop.StepFor(Seconds));
        Report("simulated seconds per second of processor time", Seconds / seconds, "x", "40 or more");
        Report("bytes allocated per frame", bytes / (Seconds * 60.0), "B", "0");
        Report("metres driven by each", tanks.Average(tank => tank.Require<Driver>().Way), "m");
    }

    private static void BuildMap(int statics)
    {
        Battlefield.BuildGround(cells: 64, cell: 4);
        var random = new RandomSource(7);
        for (var i = 0; i < statics; i++)
        {
            var place = Battlefield.OnGround(random.Between(-125, 125), random.Between(-125, 125));
            new SceneObject("rock") { Position = place, Rotation = Rotations.FromEuler(0, random.Between(0, 360), 0) }
                .Add<BoxCollider>(box => box.Size = new Vector3(random.Between(0.5f, 2), 3, random.Between(0.5f, 2)));
        }
    }

    private static SceneObject BuildTank(int index)
    {
        var tank = Battlefield.BuildTank(Battlefield.OnGround(index % 4 * 30 - 45, index / 4 * 30 - 30) + Vector3.UnitY * 4);
        tank.Add<Driver>();
        return tank;
    }

    private sealed class Driver : Component
    {
        private readonly RandomSource random = new(RandomSource.NewSeed());
        private Body? body;
        private Vector3 last;
        private float turn;

        public double Way { get; private set; }

        protected override void OnCreated() => body = Object.Require<Body>();

        protected override void OnPhysicsStep()
        {
            var moved = Vector3.Distance(Position, last);
            Way += moved < 1 ? moved : 0;
            // Whoever is stuck or near the edge turns.
            if (random.Whole(0, 100) == 0 || moved < 0.02f || Position.Length() > 100)
                turn = random.Between(-90, 90);
            last = Position;
            body!.MoveTo(Position + Object.Forward * (10 * Clock.PhysicsStep));
            body.TurnTo(Rotation * Rotations.FromEuler(0, turn * Clock.PhysicsStep, 0));
        }
    }
}
