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
        const int cells = 64;
        const float cell = 4;
        var random = new RandomSource(7);
        var vertices = new Vector3[(cells + 1) * (cells + 1)];
        var indices = new List<int>();
        for (var z = 0; z <= cells; z++)
        {
            for (var x = 0; x <= cells; x++)
                vertices[z * (cells + 1) + x] = OnGround(x * cell - cells * cell / 2, z * cell - cells * cell / 2);
        }
        for (var z = 0; z < cells; z++)
        {
            for (var x = 0; x < cells; x++)
            {
                var corner = z * (cells + 1) + x;
                indices.AddRange([corner, corner + cells + 1, corner + 1, corner + 1, corner + cells + 1, corner + cells + 2]);
            }
        }
        new SceneObject("ground").Add<MeshCollider>(mesh => (mesh.Vertices, mesh.Indices) = (vertices, [.. indices]));
        for (var i = 0; i < statics; i++)
        {
            var place = OnGround(random.Between(-125, 125), random.Between(-125, 125));
            new SceneObject("rock") { Position = place, Rotation = Rotations.FromEuler(0, random.Between(0, 360), 0) }
                .Add<BoxCollider>(box => box.Size = new Vector3(random.Between(0.5f, 2), 3, random.Between(0.5f, 2)));
        }
    }

    private static Vector3 OnGround(float x, float z) => new(x, MathF.Sin(x / 17) * 1.5f + MathF.Cos(z / 23) * 2, z);

    private static SceneObject BuildTank(int index)
    {
        var tank = new SceneObject("tank") { Position = OnGround(index % 4 * 30 - 45, index / 4 * 30 - 30) + Vector3.UnitY * 4 };
        tank.Add<BoxCollider>(hull => (hull.Centre, hull.Size) = (new Vector3(0, 0.7f, 0), new Vector3(2.4f, 1.2f, 4)));
        var turret = new SceneObject("turret", tank) { LocalPosition = new Vector3(0, 1.5f, 0) };
        turret.Add<BoxCollider>(box => box.Size = new Vector3(1.5f, 0.6f, 2));
        tank.Add<Body>(body => body.Mass = 1500);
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
