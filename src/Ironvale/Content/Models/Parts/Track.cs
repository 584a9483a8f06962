using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// The shape of a track with its wheels. It stands on the ground, with its middle at x = 0 and z = 0. All lengths are in metres.
/// </summary>
/// <param name="Length">The length from end to end.</param>
/// <param name="Wheels">The number of road wheels. Two more wheels sit higher, at the ends.</param>
/// <param name="Rise">The height of the ends above the ground, as a share of the track's height.</param>
public sealed record Track(float Length, float Height, float Width, int Wheels, float WheelRadius = 0.3f, float Rise = 0.45f)
{
    private const float LinkLength = 0.26f;

    private const int Rubber = 0x333437;
    private const int Link = 0x5C5E61;
    private const int Wheel = 0x77797C;

    private Vector2[] Loop
    {
        get
        {
            var end = Length / 2;
            var flat = Length / 2 - Height * 0.55f;
            return
            [
                new(-flat, 0),
                new(-end, Height * Rise),
                new(-end + Height * 0.06f, Height * (Rise + 0.35f)),
                new(-end + Height * 0.36f, Height),
                new(end - Height * 0.36f, Height),
                new(end - Height * 0.06f, Height * (Rise + 0.35f)),
                new(end, Height * Rise),
                new(flat, 0),
            ];
        }
    }

    public RollingMesh ToMesh(string name)
    {
        var loop = Loop;
        var around = 0f;
        for (var i = 0; i < loop.Length; i++)
            around += Vector2.Distance(loop[i], loop[(i + 1) % loop.Length]);
        var links = (int)MathF.Round(around / LinkLength);
        var pitch = around / links;
        return new RollingMesh(name, pitch, (b, phase) =>
        {
            b.Plain(Rubber).Extrude(default, Width, 0.05f, loop);
            b.Plain(Link);
            for (var i = 0; i < links; i++)
                AddLink(b, loop, (i + phase) * pitch, pitch);
            AddWheels(b, phase, pitch);
        });
    }

    // The loop runs upwards at the back, forwards at the top and backwards along the ground, as a real track does.
    private void AddLink(MeshBuilder b, Vector2[] loop, float at, float pitch)
    {
        var corner = 0;
        var side = Vector2.Distance(loop[0], loop[1]);
        while (at >= side && corner < loop.Length - 1)
        {
            at -= side;
            corner++;
            side = Vector2.Distance(loop[corner], loop[(corner + 1) % loop.Length]);
        }
        var along = (loop[(corner + 1) % loop.Length] - loop[corner]) / side;
        var middle = loop[corner] + along * at;
        // Links on the ground can hardly be seen.
        if (middle.Y < 0.02f)
            return;
        var half = along * (pitch * 0.3f);
        var thick = new Vector2(-along.Y, along.X) * 0.05f;
        var x = Width / 2 + 0.015f;
        var low = middle - thick * 0.2f;
        var high = middle + thick;
        b.Facet(At(-x, high - half), At(-x, high + half), At(x, high + half), At(x, high - half));
        b.Facet(At(-x, low + half), At(x, low + half), At(x, high + half), At(-x, high + half));
        b.Facet(At(x, low - half), At(-x, low - half), At(-x, high - half), At(x, high - half));
        b.Facet(At(x, low - half), At(x, high - half), At(x, high + half), At(x, low + half));

        static Vector3 At(float x, Vector2 point) => new(x, point.Y, point.X);
    }

    private void AddWheels(MeshBuilder b, float phase, float pitch)
    {
        var first = Length / 2 - Height * 0.55f - WheelRadius * 0.3f;
        var x = Width / 2 - 0.04f;
        for (var i = 0; i < Wheels; i++)
            AddWheel(b, new(x, WheelRadius + 0.06f, -first + 2 * first * i / (Wheels - 1)), WheelRadius, phase, pitch);
        foreach (var end in (float[])[Length / 2 - Height * 0.36f, -Length / 2 + Height * 0.36f])
            AddWheel(b, new(x - 0.02f, Height * (Rise + 0.18f), end), Height * 0.27f, phase, pitch);
    }

    private static void AddWheel(MeshBuilder b, Vector3 at, float radius, float phase, float pitch)
    {
        b.Plain(Wheel).Turned(at, at + Vector3.UnitX, 10, new(0, radius), new(0.06f, radius), new(0.1f, radius - 0.04f));
        b.Plain(0x4C4E50).Cylinder(at + new Vector3(0.08f, 0, 0), at + new Vector3(0.14f, 0, 0), radius * 0.36f, sides: 6);
        // Holes make the turning visible.
        var holes = Math.Max(3, (int)MathF.Round(MathF.Tau * radius / pitch));
        var ring = radius * 0.66f;
        var half = radius * 0.12f;
        b.Plain(0x3C3E40);
        for (var i = 0; i < holes; i++)
        {
            var (sine, cosine) = MathF.SinCos(-(i + phase) * MathF.Tau / holes);
            var centre = at + new Vector3(0.102f, sine * ring, cosine * ring);
            var up = new Vector3(0, half, 0);
            var ahead = new Vector3(0, 0, half);
            b.Facet(centre - up - ahead, centre + up - ahead, centre + up + ahead, centre - up + ahead);
        }
    }
}
