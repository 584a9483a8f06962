/*
 * Builds the model of a fuel lorry: the shared lorry cab, gear and lamps come from helpers, and
 * Hull adds the tank with its bands, walkway and lids.
 */
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A lorry with a red fuel tank. Explosive barrels have the same red.</summary>
public static class Tanker
{
    /// <summary>
    /// Height of the tank's axis. With a radius of 0.95 its top is at 2.57, where the walkway and
    /// lids begin.
    /// </summary>
    private const float Middle = 1.62f;

    public static readonly Template Model = VehicleParts.Template("Tanker", static parts => parts
        .Body(Hull, new(2.2f, 2.2f, 4.8f), softness: 1.4f)
        .LorryGear());

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.LorryCab();
        b.Plain(0xC8452E).Cylinder(new(0, Middle, 0.42f), new(0, Middle, -2.45f), 0.95f, sides: 14, bevel: 0.12f);
        // The radius is 0.015 larger than the tank's, since equal surfaces would flicker through
        // each other.
        b.Plain(0xF2D24A).Cylinder(new(0, Middle, -0.8f), new(0, Middle, -1.2f), 0.965f, sides: 14);
        b.Plain(0x8E2F20);
        foreach (var z in (float[])[0.1f, -2.1f])
            b.Cylinder(new(0, Middle, z), new(0, Middle, z - 0.1f), 0.98f, sides: 14);
        // A walkway along the top, and the filling lids.
        b.Plain(Steel).Box(new(0, Middle + 0.95f, -1), new(0.5f, 0.06f, 2.5f), 0.02f);
        foreach (var z in (float[])[-0.25f, -1.75f])
            b.Plain(DarkSteel).Cylinder(new(0, Middle + 0.95f, z), new(0, Middle + 1.1f, z), 0.2f, sides: 8);
        b.BothSides(static side => side
            .Plain(DarkSteel).Box(new(0.62f, 0.86f, -1), new(0.16f, 0.36f, 2.7f), 0.03f)
            .LorryLamps());
    }
}
