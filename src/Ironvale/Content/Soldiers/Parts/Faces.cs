/*
 * Builds the pieces of a face by adding coloured shapes to a MeshBuilder and handing the same
 * builder back, so calls can be chained in a soldier's look. Each method picks its own colour with
 * Plain first, so pieces can come in different orders without taking each other's colours.
 * Positive z is the front of the face, and small differences in z decide which piece shows in
 * front of another.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

/// <summary>Parts of faces, in the space of the head's bone.</summary>
internal static class Faces
{
    private const int Ink = 0x26211F;

    /// <param name="b">The builder that takes the shapes.</param>
    /// <param name="lid">How far the brows hang, from 0 to 1. With 0 there are none.</param>
    /// <param name="brow">The colour of the brows.</param>
    public static MeshBuilder Eyes(this MeshBuilder b, float lid = 0.3f, int brow = 0x3A2A20)
    {
        // Pair takes the right eye only and mirrors it to negative x.
        b.Plain(Ink).Pair(new(0.085f, 0.2f, 0.2f), default, new(0.055f, 0.085f, 0.02f), 0.008f);
        // Brows sink and tilt as lid grows: 0.9 puts them at 0.275 - 0.0135 = 0.2615 with a tilt
        // of 23.4 degrees. The value is not clamped above 1.
        return lid <= 0 ? b : b.Plain(brow)
            .Pair(new(0.09f, 0.275f - lid * 0.015f, 0.205f), new(0, 0, lid * 26), new(0.1f, 0.028f, 0.03f), 0.006f);
    }

    public static MeshBuilder Nose(this MeshBuilder b, int skin, float size = 0.06f) =>
        b.Plain(skin).Box(new(0, 0.14f, 0.215f), new(size, size * 1.1f, size), size * 0.25f);

    /// <summary>
    /// Each half is 0.55 of the width but sits only 0.25 of it from the middle, so the two halves
    /// overlap slightly under the nose.
    /// </summary>
    public static MeshBuilder Moustache(this MeshBuilder b, int colour, float width = 0.2f) => b.Plain(colour)
        .Pair(new(width * 0.25f, 0.085f, 0.21f), new(0, 0, -14), new(width * 0.55f, 0.045f, 0.045f), 0.014f);

    public static MeshBuilder Beard(this MeshBuilder b, int colour) =>
        b.Plain(colour).Block(new(0, -0.06f, 0.05f), new(0.2f, 0.2f), new(0.41f, 0.33f), 0.18f, 0.04f);

    /// <summary>Adds a cloth over mouth and nose.</summary>
    public static MeshBuilder Scarf(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Block(new(0, -0.05f, 0.02f), new(0.36f, 0.36f), new(0.43f, 0.41f), 0.2f, 0.05f);
        // The hanging corner is tilted at the back of the neck. Home ends that placement; without
        // it, later shapes in the chain would be tilted too.
        return b.At(new(-0.05f, 0, -0.2f), Rotations.FromEuler(24, 12, 0))
            .Box(new(0, -0.08f, -0.03f), new(0.14f, 0.22f, 0.05f), 0.02f)
            .Home();
    }

    public static MeshBuilder Goggles(this MeshBuilder b, int glass, float height = 0.2f)
    {
        b.Plain(Ink).Box(new(0, height, 0), new(0.425f, 0.06f, 0.4f), 0.02f);
        // The glass ends at z 0.235 and the frame at 0.225, so the glass stands out by 0.01
        // instead of vanishing in the frame.
        return b.Box(new(0, height, 0.19f), new(0.34f, 0.13f, 0.07f), 0.03f)
            .BothSides(side =>
                side.Plain(glass).Box(new(0.08f, height, 0.225f), new(0.12f, 0.085f, 0.02f), 0.02f));
    }

    /// <summary>
    /// The teeth end at z 0.207, just in front of the mouth at 0.2, so the two surfaces do not
    /// coincide.
    /// </summary>
    public static MeshBuilder Grin(this MeshBuilder b, int colour = 0xFFFDF5) =>
        b.Plain(0x7A2A2A).Box(new(0, 0.075f, 0.19f), new(0.17f, 0.07f, 0.02f), 0.01f)
            .BothSides(static side => side.Box(new(0.1f, 0.108f, 0.187f), new(0.035f, 0.05f, 0.02f), 0.008f))
            .Plain(colour).Box(new(0, 0.092f, 0.197f), new(0.15f, 0.026f, 0.02f), 0.004f);

    public static MeshBuilder Hair(this MeshBuilder b, int colour) => b.Plain(colour)
        .Block(new(0, 0.31f, -0.01f), new(0.43f, 0.42f), new(0.37f, 0.36f), 0.13f, 0.05f)
        .Box(new(0, 0.2f, -0.17f), new(0.42f, 0.3f, 0.09f), 0.04f);
}
