/*
 * Guards two properties of the whole simulation: equal seeds give equal results, and a world that
 * has settled hardly allocates. Both tests build a scene, step it many times and compare one
 * figure, either the bits of the poses or the bytes allocated.
 */
using System.Runtime.InteropServices;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

public class SimulationTests : PhysicsTest
{
    [Fact]
    public void Two_runs_from_the_same_seed_agree_to_the_last_bit()
    {
        var first = Pile();
        // Pile takes its seed from NewSeed, so the second heap can match only if the game loop
        // starts again from the same state.
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        var second = Pile();
        Assert.Equal(first, second);
    }

    [Fact]
    public void A_steady_world_allocates_nothing()
    {
        Ground.Make(100, 4, (x, _) => MathF.Sin(x / 8));
        var tanks = Enumerable.Range(0, 6).Select(i => Crate(new Vector3(i * 4 - 10, 2, 0), body => body.Mass = 500)).ToList();
        foreach (var tank in tanks)
            Block("mine", tank.Position, Vector3.One * 3).Require<BoxCollider>().IsTrigger = true;
        var step = () =>
        {
            foreach (var tank in tanks)
                tank.MoveTo(tank.Position + Vector3.UnitZ * MathF.Sin((float)Clock.GameTime) * 0.1f);
            Probe.Ray(new Vector3(0, 9, 0), -Up, 20, Layers.Everything, out _);
        };
        // These steps let buffers and caches grow to their lasting size before the counting
        // begins.
        Steps(1000, step);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Steps(700, step);
        // On average no more than one byte per step, because lists of the physics library still grow now and then.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 700);
    }

    /// <summary>The poses of twenty crates after they have fallen in a heap, as raw bits.</summary>
    private static string Pile()
    {
        Floor();
        var random = new RandomSource(RandomSource.NewSeed());
        // ToList makes the crates now; a lazy query would create them only after the steps. Random
        // numbers are drawn in a fixed order, crate by crate.
        var crates = Enumerable.Range(0, 20)
            .Select(i => Crate(
                new Vector3(random.Between(-1, 1), i * 1.2f + 1, random.Between(-1, 1)),
                body => body.Mass = random.Between(1, 9)))
            .ToList();
        Steps(200);
        var poses = crates.SelectMany(crate => new[]
        {
            crate.Position.X,
            crate.Position.Y,
            crate.Position.Z,
            crate.Rotation.W,
            crate.Velocity.Y,
        }).ToArray();
        // Raw bits reveal differences that rounded text or a tolerance would hide.
        return Convert.ToHexString(MemoryMarshal.AsBytes(poses.AsSpan()));
    }
}
