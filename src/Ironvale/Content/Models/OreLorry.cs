using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A lorry with an open iron bed, full of ore.</summary>
public static class OreLorry
{
    public static readonly Template Model = VehicleParts.Template("OreLorry", static parts => parts
        .Body(Hull, new(2.2f, 1.9f, 4.8f), softness: 1.4f)
        .LorryGear());

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.LorryCab();
        b.Plain(0x9A5A3C).Block(new(0, 0.85f, -1), new(1.8f, 2.8f), new(2.1f, 3), 0.95f, 0.05f);
        b.BothSides(static side =>
        {
            foreach (var z in (float[])[0.2f, -1, -2.2f])
                side.Plain(DarkSteel).Box(new(1.02f, 1.32f, z), new(0.1f, 0.95f, 0.14f), 0.02f);
            side.LorryLamps();
        });
        // A badly hit lorry has lost two thirds of its ore.
        for (var i = 0; i < (isWhole ? 21 : 7); i++)
            b.Plain(i % 4 == 1 ? 0x8A5A42 : 0x4FA39A)
                .Rock(new(i % 3 * 0.56f - 0.56f, 1.78f + i % 2 * 0.14f, i / 3 * 0.38f - 2.15f), 0.36f);
    }
}
