using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A lorry with a canvas roof over its benches. Players can't buy it.</summary>
public static class Lorry
{
    public static readonly Template Model = VehicleParts.Template("Lorry", static parts => parts
        .Body(Hull, new(2.2f, 1.9f, 4.8f), softness: 1.6f)
        .LorryGear());

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.LorryCab();
        b.Painted(0xE2E2E2).Box(new(0, 1, -1), new(2.05f, 0.3f, 3), 0.04f);
        // The canvas roof. On a badly hit lorry, only the roof's hoops are left.
        if (isWhole)
            b.Plain(Canvas).Loft(0.06f, Hoop(0.42f), Hoop(-2.45f));
        else
            foreach (var z in (float[])[0.3f, -1, -2.3f])
                b.Plain(Steel).Loft(0.01f, Hoop(z), Hoop(z - 0.06f));
        b.Plain(0x24211C).Box(new(0, 1.6f, -2.47f), new(1.5f, 0.85f, 0.04f), 0.01f);
        b.BothSides(static side => side
            .Plain(Wood).Box(new(0.98f, 1.28f, -1), new(0.08f, 0.26f, 2.9f), 0.02f)
            .LorryLamps());
    }

    /// <summary>Adds the wheels, engine sounds and damage smoke of an ordinary lorry.</summary>
    internal static VehicleParts LorryGear(this VehicleParts parts) => parts
        .Wheels(0.88f, new Tyres(0.44f, 0.42f, -0.8f, -1.75f))
        .FrontWheels(0.88f, 1.5f, 0.44f, 0.38f)
        .Sounds(EngineSounds.LorryIdling, EngineSounds.LorryDriving)
        .Smoke(new(0, 1.2f, 1.9f));

    /// <summary>Adds the lamps and the mud flap of one side.</summary>
    internal static MeshBuilder LorryLamps(this MeshBuilder side) => side
        .Lamp(new(0.7f, 0.85f, 2.48f), 0.13f)
        .TailLight(new(0.75f, 0.85f, -2.5f))
        .MudFlap(new(0.88f, 0.95f, -2.3f), 0.42f, 0.45f);

    /// <summary>Adds the frame and the cab of an ordinary lorry.</summary>
    internal static void LorryCab(this MeshBuilder b)
    {
        b.Plain(DarkSteel).Box(new(0, 0.62f, -0.1f), new(1.1f, 0.2f, 4.4f), 0.04f);
        b.Painted().Extrude(
            default, 1.9f, 0.09f, new(0.6f, 0.55f), new(0.6f, 1.75f), new(1.45f, 1.75f), new(1.7f, 1.25f), new(2.4f, 1.12f),
            new(2.45f, 0.55f));
        b.Plain(Glass).Loft(0.01f,
            [new(-0.78f, 1.28f, 1.73f), new(0.78f, 1.28f, 1.73f), new(0.72f, 1.64f, 1.55f), new(-0.72f, 1.64f, 1.55f)],
            [new(-0.78f, 1.28f, 1.66f), new(0.78f, 1.28f, 1.66f), new(0.72f, 1.64f, 1.49f), new(-0.72f, 1.64f, 1.49f)]);
        b.Plain(0x38393B).Box(new(0, 0.85f, 2.45f), new(0.85f, 0.32f, 0.05f), 0.02f)
            .Plain(Steel).Box(new(0, 0.55f, 2.48f), new(2.05f, 0.18f, 0.14f), 0.04f);
    }

    private static Vector3[] Hoop(float z) =>
        [new(-1, 1.15f, z), new(-1, 1.85f, z), new(-0.62f, 2.25f, z), new(0.62f, 2.25f, z), new(1, 1.85f, z), new(1, 1.15f, z)];
}
