namespace Ironvale.Engine.Graphics;

public sealed partial class ParticleSystem
{
    /// <summary>Adds the particles of a system without a mesh: flat pictures that face a camera with the given axes.</summary>
    internal void Draw(QuadList quads, Vector3 right, Vector3 up, Vector3 forward)
    {
        var world = Settings.MovesWithObject ? Object.WorldMatrix : Matrix4x4.Identity;
        foreach (ref readonly var particle in particles.AsSpan(0, count))
        {
            var age = particle.Age;
            var size = particle.Size * (Settings.SizeOverLife?.At(age) ?? 1) / 2;
            if (size <= 0)
                continue;
            // Each particle is moved towards the camera by half its size, so that the ground doesn't cut it in half.
            var position = Vector3.Transform(particle.Position, world) - forward * size;
            var (x, y) = Axes(particle, right, up, forward);
            quads.Add(
                Settings.Texture, PictureAt(age), position, x * size, y * size + Trail(particle, y),
                QuadList.Blend(ColourOf(particle, age), Settings.Glow));
        }
    }

    /// <summary>Adds the particles of a system with a mesh, each as a copy of the mesh.</summary>
    internal void Draw(Drawing.VisibleMeshes meshes)
    {
        var first = meshes.Instances.Length;
        var world = Settings.MovesWithObject ? Object.WorldMatrix : Matrix4x4.Identity;
        foreach (ref readonly var particle in particles.AsSpan(0, count))
        {
            var age = particle.Age;
            var size = particle.Size * (Settings.SizeOverLife?.At(age) ?? 1);
            var placed = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(particle.Rotation)
                * Matrix4x4.CreateTranslation(particle.Position) * world;
            meshes.Add(new Instance(placed, ColourOf(particle, age), 0));
        }
        meshes.Close(Settings.Mesh!, Settings.Material, first);
    }

    // A stretched particle is aligned with its direction as seen from the camera; others have their own rotation.
    private (Vector3 X, Vector3 Y) Axes(in Particle particle, Vector3 right, Vector3 up, Vector3 forward)
    {
        if (Settings.Stretch > 0)
        {
            var way = particle.Velocity - forward * Vector3.Dot(particle.Velocity, forward);
            if (way.LengthSquared() > 1e-4f)
            {
                way = Vector3.Normalize(way);
                return (Vector3.Cross(way, forward), way);
            }
        }
        var (sine, cosine) = MathF.SinCos(particle.Turn * Rotations.ToRadians);
        return (right * cosine + up * sine, up * cosine - right * sine);
    }

    private Vector3 Trail(in Particle particle, Vector3 way) =>
        Settings.Stretch > 0 ? way * (MathF.Abs(Vector3.Dot(particle.Velocity, way)) * Settings.Stretch / 2) : Vector3.Zero;

    private Color ColourOf(in Particle particle, float age)
    {
        Color own = particle.Colour;
        if (Settings.ColourOverLife?.At(age) is not { } aged)
            return own;
        return new Color(own.R * aged.R, own.G * aged.G, own.B * aged.B, own.A * aged.A);
    }

    private Rect PictureAt(float age)
    {
        var (columns, rows) = Settings.Sheet;
        var region = Settings.Region;
        if (columns * rows <= 1)
            return region;
        var picture = Math.Min((int)(age * columns * rows), columns * rows - 1);
        var width = region.Width / columns;
        var height = region.Height / rows;
        return new Rect(region.X + picture % columns * width, region.Y + picture / columns * height, width, height);
    }
}
