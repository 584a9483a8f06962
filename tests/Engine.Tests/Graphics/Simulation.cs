/*
 * Builds a scene, runs it for two seconds and sums up the outcome in one line of text. Stage runs
 * it before and after opening its window, and PictureTests compares the two lines, so anything
 * that drawing changes in the world shows as a difference. GameLoop.Begin must come first, since
 * it sets the seed.
 */
using System.Globalization;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Graphics;

/// <summary>
/// A world with many kinds of things that are drawn. What happens in it depends on random numbers, particles and physics.
/// </summary>
internal static class Simulation
{
    /// <summary>
    /// Looks for the managed library by its assembly name and, where the system has /proc, for the
    /// native one among the files mapped into this process.
    /// </summary>
    public static bool LibraryIsLoaded =>
        AppDomain.CurrentDomain.GetAssemblies().Any(assembly => assembly.GetName().Name == "Raylib-cs")
        || (File.Exists("/proc/self/maps") && File.ReadAllText("/proc/self/maps").Contains("raylib"));

    /// <summary>Runs the world for two seconds and describes its state at the end, such as the positions of objects.</summary>
    public static string Run()
    {
        var ground = new SceneObject("ground");
        ground.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Box(default, new(9, 1, 9)).Build("ground"),
            Material = Material.Ground,
        });
        ground.Add<GroundMark>();
        new SceneObject("camera") { LocalPosition = new(0, 0, -20) }.Add(new Camera { ShowsGroundMarks = true });
        var coins = new SceneObject("coins") { LocalRotation = Rotations.Look(Vector3.UnitY) };
        var wanderer = coins.Add<Wanderer>();
        coins.Add(new ParticleSystem { Settings = ParticleKinds.Debris with { Lifetime = 9 } });
        coins.Add(new ParticleSystem { Settings = ParticleKinds.Smoke });
        coins.Add<Trail>();
        coins.Add<BlobShadow>();
        coins.Add<PointLight>();
        coins.Add<Line>().Points.Add(default);
        ground.Add(new BoxCollider { Size = new(9, 1, 9) });
        // ToList makes the crates now; without it they would not exist until after the two
        // seconds.
        var crates = Enumerable.Range(0, 6).Select(DropCrate).ToList();
        GameLoop.StepFor(2);
        // Prints the exact bits of each sum, so that even the smallest drift in the physics is
        // seen.
        var tumbled = string.Concat(crates.Select(crate =>
            $"{BitConverter.SingleToInt32Bits(crate.Position.X + crate.Rotation.W):x}"));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{wanderer.Position} {wanderer.Coins} {ground.Require<MeshRenderer>().WorldBounds.Size} {tumbled}");
    }

    private static SceneObject DropCrate(int index)
    {
        // Crate 5, for example, starts at (1.5, 7.5, 0). The sideways shift lets the crates topple
        // instead of stacking neatly.
        var crate = new SceneObject("crate") { Position = new(index * 0.3f, 2 + index * 1.1f, 0) };
        crate.Add<BoxCollider>();
        // The mast has a collider but no body of its own.
        new SceneObject("mast", crate) { LocalPosition = new(0, 0.8f, 0) }.Add<BoxCollider>();
        crate.Add<Body>();
        return crate;
    }

    private sealed class Wanderer : Component
    {
        public int Coins { get; private set; }

        protected internal override void OnFrame()
        {
            Position += RandomSource.Shared.InSphere();
            var particles = Object.Require<ParticleSystem>().Particles;
            Coins = particles.Length;
            // Adds every particle's speed to the position, so one particle that moves differently
            // changes the result.
            foreach (ref var particle in particles)
                Position += particle.Velocity * 0.001f;
        }
    }
}
