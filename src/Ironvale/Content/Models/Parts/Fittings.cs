using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Small things that decorate vehicles: lamps, hatches, cans, ropes, rolled nets. All lengths are metres in the builder's space.
/// </summary>
internal static class Fittings
{
    public const int Steel = 0x77797C;
    public const int DarkSteel = 0x55575A;
    public const int Rubber = 0x3A3B3D;
    public const int Soot = 0x2E2F31;
    public const int Canvas = 0xB0925E;
    public const int Wood = 0x8A6A45;
    public const int Glass = 0x8FC4DA;
    private const int LampLight = 0xF6E9BC;
    private const int Rope = 0xCDB98C;

    /// <summary>Adds a headlight in its housing, facing forwards.</summary>
    public static MeshBuilder Lamp(this MeshBuilder b, Vector3 at, float radius = 0.13f)
    {
        b.Plain(DarkSteel).Cylinder(at - new Vector3(0, 0, radius * 1.1f), at, radius * 0.7f, radius * 1.1f, 8);
        return b.Plain(LampLight).Cylinder(at, at + new Vector3(0, 0, 0.04f), radius, radius * 0.8f, 8);
    }

    /// <summary>Adds a red light, facing backwards.</summary>
    public static MeshBuilder TailLight(this MeshBuilder b, Vector3 at) =>
        b.Plain(0xD2402F).Box(at, new(0.2f, 0.1f, 0.06f), 0.015f);

    /// <summary>Adds a round hatch on a roof, closed or open.</summary>
    public static MeshBuilder Hatch(this MeshBuilder b, Vector3 at, float radius = 0.26f, bool isOpen = false)
    {
        b.Painted(0xD8D8D8).Cylinder(at, at + new Vector3(0, 0.07f, 0), radius * 1.15f, sides: 8);
        if (!isOpen)
            return b.Painted(0xF4F4F4)
                .Cylinder(at + new Vector3(0, 0.06f, 0), at + new Vector3(0, 0.14f, 0), radius, radius * 0.8f, 8);
        b.Plain(Soot).Cylinder(at + new Vector3(0, 0.06f, 0), at + new Vector3(0, 0.085f, 0), radius * 0.9f, sides: 8);
        var hinge = at + new Vector3(0, 0.1f, -radius);
        return b.Painted(0xF4F4F4)
            .Cylinder(hinge + new Vector3(0, radius, 0), hinge + new Vector3(0, radius, -0.08f), radius, radius * 0.8f, 8);
    }

    /// <summary>Adds an exhaust pipe with a black opening.</summary>
    public static MeshBuilder Exhaust(this MeshBuilder b, Vector3 from, Vector3 to, float radius = 0.1f)
    {
        b.Plain(0x6B5A50).Cylinder(from, to, radius, sides: 8);
        return b.Plain(0x1D1D1E).Cylinder(to, to + Vector3.Normalize(to - from) * 0.015f, radius * 0.7f, sides: 8);
    }

    /// <summary>
    /// Adds a standing fuel can. Its flat sides face right and left, or forwards and backwards when it is turned.
    /// </summary>
    public static MeshBuilder FuelCan(this MeshBuilder b, Vector3 foot, int colour = 0xB5483A, bool isTurned = false)
    {
        var size = isTurned ? new Vector3(0.3f, 0.4f, 0.16f) : new Vector3(0.16f, 0.4f, 0.3f);
        b.Plain(colour).Box(foot + new Vector3(0, 0.2f, 0), size, 0.03f);
        return b.Plain(DarkSteel).Box(foot + new Vector3(0, 0.42f, 0), size * new Vector3(0.5f, 0.15f, 0.5f), 0.01f);
    }

    /// <summary>Adds a rolled net or tarpaulin with two straps.</summary>
    public static MeshBuilder Roll(this MeshBuilder b, Vector3 from, Vector3 to, float radius = 0.16f, int colour = Canvas)
    {
        b.Plain(colour).Cylinder(from, to, radius, sides: 8, bevel: 0.04f);
        var along = Vector3.Normalize(to - from) * 0.05f;
        b.Plain(0x5B4632);
        foreach (var share in (float[])[0.22f, 0.78f])
        {
            var strap = Vector3.Lerp(from, to, share);
            b.Cylinder(strap - along, strap + along, radius * 1.07f, sides: 8);
        }
        return b;
    }

    /// <summary>Adds a tow rope from point to point.</summary>
    public static MeshBuilder TowRope(this MeshBuilder b, params ReadOnlySpan<Vector3> points)
    {
        b.Plain(Rope);
        for (var i = 0; i + 1 < points.Length; i++)
            b.Cylinder(points[i], points[i + 1], 0.045f, sides: 5);
        return b;
    }

    /// <summary>Adds dark slits over an engine, one behind the other.</summary>
    public static MeshBuilder Grille(this MeshBuilder b, Vector3 centre, float width, int slits, float gap = 0.17f)
    {
        b.Plain(0x38393B);
        for (var i = 0; i < slits; i++)
            b.Box(centre + new Vector3(0, 0.02f, (i - (slits - 1) / 2f) * gap), new(width, 0.05f, gap * 0.5f), 0.01f);
        return b;
    }

    /// <summary>Adds a rubber flap behind a wheel or a track.</summary>
    public static MeshBuilder MudFlap(this MeshBuilder b, Vector3 top, float width, float height = 0.4f) =>
        b.Plain(Rubber).Box(top - new Vector3(0, height / 2, 0), new(width, height, 0.04f), 0.01f);

    /// <summary>
    /// Adds three tubes for smoke grenades that point to the right and up. For the left side, the caller mirrors them.
    /// </summary>
    public static MeshBuilder SmokeTubes(this MeshBuilder b, Vector3 at)
    {
        b.Plain(DarkSteel);
        for (var i = 0; i < 3; i++)
        {
            var foot = at + new Vector3(0, 0, (i - 1) * 0.15f);
            b.Cylinder(foot, foot + new Vector3(0.17f, 0.14f, 0.08f), 0.06f, sides: 6);
        }
        return b;
    }

    /// <summary>Adds a machine gun on a post.</summary>
    public static MeshBuilder RoofGun(this MeshBuilder b, Vector3 foot)
    {
        var at = foot + new Vector3(0, 0.16f, 0);
        b.Plain(DarkSteel).Cylinder(foot, at, 0.04f, sides: 5)
            .Box(at + new Vector3(0, 0.04f, -0.04f), new(0.12f, 0.14f, 0.34f), 0.03f);
        b.Cylinder(at + new Vector3(0, 0.05f, 0.1f), at + new Vector3(0, 0.05f, 0.65f), 0.04f, sides: 5);
        return b.Plain(0x6F7A4C).Box(at + new Vector3(0.12f, 0.02f, -0.02f), new(0.12f, 0.14f, 0.18f), 0.02f);
    }

    /// <summary>Adds a wooden box with battens.</summary>
    public static MeshBuilder Crate(this MeshBuilder b, Vector3 foot, Vector3 size, int colour = Wood)
    {
        b.Plain(colour).Box(foot + new Vector3(0, size.Y / 2, 0), size, 0.03f);
        return b.Plain(0x6B5036).Box(foot + new Vector3(0, size.Y / 2, 0), size * new Vector3(0.22f, 1.04f, 1.05f), 0.01f);
    }
}
