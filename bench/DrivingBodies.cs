/*
 * Measures how many seconds of a match's physics fit into one second of processor time, first with
 * tanks among rocks and then with soldiers added. Run builds the scene and calls Time for each of
 * the two figures; in between, it counts the frames that allocate nothing. Driver and Walker move
 * their objects from the engine's callbacks, so the measuring code only steps the game loop. The
 * scene isn't rebuilt, so the second timing starts from wherever the tanks have got to.
 */
using System.Numerics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;

namespace Ironvale.Bench;

/// <summary>
/// Twelve tanks that drive about a hilly map and bump into rocks and into each other; then the same tanks together with forty
/// soldiers, whose eleven limbs move in every frame.
/// </summary>
public sealed class DrivingBodies : Measurement
{
    private const int Seconds = 120;

    public override string Question => "How fast does the physics of a match run?";

    public override void Run()
    {
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        BuildMap(statics: 2000);
        var tanks = Enumerable.Range(0, 12).Select(BuildTank).ToList();
        Time("simulated seconds per second of processor time", "40 or more");
        var quietFrames = 0;
        for (var i = 0; i < Seconds * 60; i++)
        {
            // This counter covers the current thread alone, so allocations on other threads don't
            // show.
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.Step();
            quietFrames += bytes == GC.GetAllocatedBytesForCurrentThread() ? 1 : 0;
        }
        Report("frames that allocate nothing", 100.0 * quietFrames / (Seconds * 60), "%", FirstTouches);
        // Way counts from the first physics step, so the warm-up and the first timing are
        // included.
        Report("metres driven by each so far", tanks.Average(tank => tank.Require<Driver>().Way), "m");
        for (var i = 0; i < 40; i++)
            BuildSoldier(i);
        Time("the same with 40 soldiers", "20 or more");
    }

    private static void Time(string what, string target)
    {
        WarmUp();
        // If the 120 simulated seconds cost 3 seconds of processor time, the result is 40.
        Report(what, Seconds / CostOf(() => GameLoop.StepFor(Seconds)).Seconds, "x", target);
    }

    private static void BuildMap(int statics)
    {
        Battlefield.BuildGround(cells: 100, cell: 4);
        var random = new RandomSource(7);
        for (var i = 0; i < statics; i++)
        {
            var place = Battlefield.OnGround(random.Between(-195, 195), random.Between(-195, 195));
            new SceneObject("rock") { Position = place, Rotation = Rotations.FromEuler(0, random.Between(0, 360), 0) }
                .Add(new BoxCollider { Size = new Vector3(random.Between(0.5f, 2), 3, random.Between(0.5f, 2)) });
        }
    }

    private static SceneObject BuildTank(int index)
    {
        var tank = Battlefield.BuildTank(Battlefield.OnGround(index % 4 * 30 - 45, index / 4 * 30 - 30) + Vector3.UnitY * 4);
        tank.Add<Driver>();
        return tank;
    }

    private static void BuildSoldier(int index)
    {
        var soldier = new SceneObject("soldier") { Position = Battlefield.OnGround(index % 8 * 20 - 70, index / 8 * 20 - 40) };
        for (var i = 0; i < 11; i++)
        {
            // Limbs 0, 4 and 8 hang on the soldier and the others on the latest of these three, so
            // Walker turns three limbs and the other eight swing along.
            var limb = new SceneObject("limb", i % 4 == 0 ? soldier : soldier.Children[^1])
            {
                LocalPosition = new Vector3(0.1f * i, 0.5f, 0),
            };
            limb.Add(new CapsuleCollider
            {
                Radius = 0.1f,
                Length = 0.5f,
                IsTrigger = true,
                IsLimb = true,
            });
            limb.Add(new Body { IsKinematic = true });
        }
        soldier.Add<Walker>();
    }

    private sealed class Walker : Component
    {
        protected override void OnFrame()
        {
            Object.Position += new Vector3(MathF.Sin((float)Clock.GameTime + Object.Id), 0, MathF.Cos((float)Clock.GameTime))
                * 0.03f;
            foreach (var limb in Object.Children)
                limb.LocalRotation = Rotations.FromEuler(MathF.Sin((float)Clock.GameTime * 5) * 30, 0, 0);
        }
    }

    /// <summary>Drives about at random, backs away from obstacles, and avoids the edge.</summary>
    private sealed class Driver : Component
    {
        private readonly RandomSource random = new(RandomSource.NewSeed());
        private Body? body;
        private Vector3 last;
        private float turn;
        private int stepsBack;

        public double Way { get; private set; }

        protected override void OnCreated() => body = Object.Require<Body>();

        protected override void OnPhysicsStep()
        {
            var moved = Vector3.Distance(Position, last);
            last = Position;
            // The first step measures from the origin, at least 15 metres away, and the limit of 1
            // keeps that jump out of the sum.
            Way += moved < 1 ? moved : 0;
            // The counter falls in every step, whichever branch runs. A tank backs away while it
            // is above 0, for 50 steps, and must then drive ahead for a while before it can count
            // as stuck again.
            if (stepsBack-- < -50 && moved < 0.05f)
            {
                stepsBack = 50;
                turn = random.Whole(0, 2) * 120 - 60;
            }
            else if (Position.Length() > 150)
                turn = Vector3.Dot(Object.Right, Position) < 0 ? 60 : -60;
            else if (random.Whole(0, 100) == 0)
                turn = random.Between(-20, 20);
            // A tank with nothing close beneath it gets no new target, so it can't drive or steer
            // in the air.
            if (!Probe.Ray(Position + Vector3.UnitY * 0.15f, -Object.Up, 0.8f, Layers.Everything, out _))
                return;
            body!.MoveTo(Position + Object.Forward * ((stepsBack > 0 ? -6 : 10) * Clock.PhysicsStep));
            body.TurnTo(Rotation * Rotations.FromEuler(0, turn * Clock.PhysicsStep, 0));
        }
    }
}
