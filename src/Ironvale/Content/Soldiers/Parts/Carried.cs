using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

/// <summary>
/// Things that soldiers carry in the left hand. Their coordinates are relative to the wrist while the arm hangs down.
/// </summary>
internal static class Carried
{
    /// <summary>Adds a flag. Its pole continues the arm, so a raised arm holds it above the head.</summary>
    public static MeshBuilder Flag(this MeshBuilder b, int colour, int stripe)
    {
        b.Plain(0xE9E2D2).Cylinder(new(0, 0.05f, 0), new(0, -1.15f, 0), 0.025f, sides: 5);
        b.Plain(colour).Box(new(0.37f, -0.88f, 0), new(0.72f, 0.5f, 0.025f), 0.008f);
        return b.Plain(stripe).Box(new(0.37f, -0.88f, 0), new(0.725f, 0.16f, 0.032f), 0.008f);
    }

    /// <summary>Adds a shield that covers most of the body.</summary>
    public static MeshBuilder Shield(this MeshBuilder b)
    {
        b.Plain(0xCFD6C6).Box(new(0.04f, -0.12f, 0.12f), new(0.6f, 1.1f, 0.04f), 0.015f);
        b.Plain(0x2E2D2A).Box(new(0.04f, -0.65f, 0.12f), new(0.62f, 0.07f, 0.06f), 0.015f)
            .Box(new(0.04f, 0.41f, 0.12f), new(0.62f, 0.07f, 0.06f), 0.015f);
        return b.Box(new(0.04f, -0.05f, 0.145f), new(0.46f, 0.15f, 0.02f), 0.008f);
    }

    /// <summary>Adds a striped money bag.</summary>
    public static MeshBuilder Bag(this MeshBuilder b, int colour, int stripes)
    {
        b.Plain(colour).Cylinder(new(0, -0.32f, -0.32f), new(0, -0.32f, 0.32f), 0.17f, sides: 8, bevel: 0.04f);
        b.Plain(stripes).Cylinder(new(0, -0.32f, -0.17f), new(0, -0.32f, -0.11f), 0.178f, sides: 8)
            .Cylinder(new(0, -0.32f, 0.11f), new(0, -0.32f, 0.17f), 0.178f, sides: 8);
        return b.Box(new(0, -0.11f, 0), new(0.03f, 0.1f, 0.2f), 0.01f);
    }

    /// <summary>Adds a rattle, such as football fans have.</summary>
    public static MeshBuilder Rattle(this MeshBuilder b, int colour) =>
        b.Plain(0xB98A55).Cylinder(new(0, 0, 0), new(0, -0.26f, 0), 0.022f, sides: 5)
            .Plain(colour).Box(new(-0.08f, -0.3f, 0), new(0.26f, 0.09f, 0.12f), 0.02f);
}
