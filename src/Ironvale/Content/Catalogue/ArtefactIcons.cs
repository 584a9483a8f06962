/*
 * Paints the equipment icons in code and keeps them in a dictionary, from which Of hands them out
 * by kind. Positions and sizes are fractions of the picture: (0, 0) is the top left corner and
 * (0.5, 0.5) the centre. Later shapes cover earlier ones, so the order of the calls decides what
 * is in front. The helpers for mines, rockets and drones draw a common base and return the
 * painter, so that an entry can add its own marks on top.
 */
using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// Icons of equipment for the match's display and the garage. Their shapes are exaggerated, so that players recognise them
/// quickly.
/// </summary>
public static class ArtefactIcons
{
    /// <summary>
    /// Static fields are set from top to bottom, so the colours must stay above ByKind, whose
    /// painters read them.
    /// </summary>
    private static readonly Color Steel = Color.FromRgb(0xA9B8D3);
    private static readonly Color DarkSteel = Color.FromRgb(0x3B4864);
    private static readonly Color Gold = Color.FromRgb(0xFFB347);
    private static readonly Color Red = Color.FromRgb(0xF0624D);

    /// <summary>
    /// A kind without an entry here gets null from Of, which ArtefactEntry passes on as the
    /// definition's texture. Kinds that share a base differ by colour and added marks: the seeking
    /// mine is the plain red mine with a sight over it.
    /// </summary>
    private static readonly Dictionary<ArtefactType, Texture> ByKind = new()
    {
        [ArtefactType.TankMine] = Icon("mine", static painter => Mine(painter, Red)),
        [ArtefactType.MineMagnetic] = Icon("magnetic mine", static painter => Magnet(Mine(painter, Gold))),
        [ArtefactType.MineSeek] = Icon("seeking mine", static painter => Sight(Mine(painter, Red))),
        [ArtefactType.MineProximity] = Icon("proximity mine", static painter => Waves(Mine(painter, Gold))),
        [ArtefactType.MgStand] = Icon("gun stand", static painter => painter
            .Line(new(0.5f, 0.6f), new(0.2f, 0.92f), 0.06f, DarkSteel)
            .Line(new(0.5f, 0.6f), new(0.8f, 0.92f), 0.06f, DarkSteel)
            .Line(new(0.5f, 0.6f), new(0.5f, 0.95f), 0.06f, DarkSteel)
            .Box(new Rect(0.2f, 0.26f, 0.6f, 0.42f), Steel, 0.1f)
            .Line(new(0.42f, 0.5f), new(0.42f, 0.08f), 0.075f, DarkSteel)
            .Line(new(0.58f, 0.5f), new(0.58f, 0.08f), 0.075f, DarkSteel)
            .Disc(new(0.42f, 0.08f), 0.05f, Gold)
            .Disc(new(0.58f, 0.08f), 0.05f, Gold)),
        [ArtefactType.TurretMissile] = Icon("rocket launcher", static painter =>
            Rockets(painter, [0.26f, 0.5f, 0.74f], 0.09f).Box(new Rect(0.12f, 0.56f, 0.76f, 0.17f), Steel, 0.04f)),
        [ArtefactType.TurretMissile2] = Icon("twin launcher", static painter =>
            Rockets(painter, [0.14f, 0.34f, 0.66f, 0.86f], 0.085f)
                .Box(new Rect(0.03f, 0.56f, 0.42f, 0.17f), Gold, 0.04f)
                .Box(new Rect(0.55f, 0.56f, 0.42f, 0.17f), Gold, 0.04f)),
        [ArtefactType.droneInitial] = Icon("scout drone", static painter => Rotors(painter, 0.17f, Steel)),
        [ArtefactType.Drone] = Icon("drone", static painter => Rotors(painter, 0.2f, Gold)),
        [ArtefactType.droneFast] = Icon("fast drone", static painter => Rotors(painter, 0.17f, Red)
            .Line(new(0.5f, 0.78f), new(0.5f, 0.98f), 0.05f, Gold)
            .Line(new(0.4f, 0.8f), new(0.4f, 0.92f), 0.04f, Gold)
            .Line(new(0.6f, 0.8f), new(0.6f, 0.92f), 0.04f, Gold)),
        [ArtefactType.DroneMissile] = Icon("missile drone", static painter => Rotors(painter, 0.19f, Steel)
            .Line(new(0.5f, 0.68f), new(0.5f, 0.34f), 0.13f, Color.White)
            .Disc(new(0.5f, 0.3f), 0.07f, Red)),
        [ArtefactType.DroneCollector] = Icon("collector drone", static painter => Rotors(painter, 0.17f, Steel)
            .Disc(new(0.5f, 0.5f), 0.18f, Gold)
            .Ring(new(0.5f, 0.5f), 0.13f, 0.035f, Color.FromRgb(0xB97A1E))),
        [ArtefactType.SeekEnemy] = Icon("enemy finder", static painter => painter
            .Ring(new(0.5f, 0.5f), 0.38f, 0.07f, Steel)
            .Line(new(0.5f, 0.5f), new(0.76f, 0.24f), 0.11f, Red)
            .Line(new(0.5f, 0.5f), new(0.28f, 0.72f), 0.09f, Color.White)
            .Disc(new(0.5f, 0.5f), 0.07f, DarkSteel)),
        [ArtefactType.Radar] = Icon("radar", static painter => painter
            .Disc(new(0.5f, 0.5f), 0.44f, Color.FromRgb(0x163B33))
            .Ring(new(0.5f, 0.5f), 0.42f, 0.04f, Color.FromRgb(0x6FE3A5))
            .Ring(new(0.5f, 0.5f), 0.21f, 0.02f, Color.FromRgb(0x3F9C73))
            .Line(new(0.5f, 0.5f), new(0.76f, 0.2f), 0.05f, Color.FromRgb(0x6FE3A5))
            .Disc(new(0.33f, 0.35f), 0.055f, Red)
            .Disc(new(0.62f, 0.7f), 0.055f, Red)),
        [ArtefactType.Satelite] = Icon("satellite", static painter => painter
            .Line(new(0.2f, 0.2f), new(0.8f, 0.8f), 0.05f, Steel)
            .Line(new(0.1f, 0.24f), new(0.24f, 0.1f), 0.24f, Color.FromRgb(0x4E7FD0))
            .Line(new(0.76f, 0.9f), new(0.9f, 0.76f), 0.24f, Color.FromRgb(0x4E7FD0))
            .Disc(new(0.5f, 0.5f), 0.16f, Steel)
            .Line(new(0.58f, 0.42f), new(0.74f, 0.26f), 0.04f, DarkSteel)
            .Disc(new(0.76f, 0.24f), 0.06f, Gold)),
        [ArtefactType.ShieldAutoRegeneration] = Icon("shield generator", static painter => painter
            .Disc(new(0.5f, 0.5f), 0.42f, Color.FromRgb(0x78D6FF).WithAlpha(0.3f))
            .Ring(new(0.5f, 0.5f), 0.4f, 0.05f, Color.FromRgb(0x78D6FF))
            .Box(new Rect(0.34f, 0.5f, 0.32f, 0.22f), DarkSteel, 0.05f)
            .Box(new Rect(0.46f, 0.26f, 0.08f, 0.28f), Steel, 0.03f)
            .Disc(new(0.5f, 0.26f), 0.08f, Gold)),
    };

    /// <summary>Returns the icon of a kind, or null if it has none.</summary>
    public static Texture? Of(ArtefactType kind) => ByKind.GetValueOrDefault(kind);

    /// <summary>
    /// The shapes don't depend on the 128 pixels, because they are given as fractions: a width of
    /// 0.5 covers 64 pixels.
    /// </summary>
    private static Texture Icon(string name, Action<Painter> paint) => new($"icon {name}", 128, 128, paint);

    // Draws a flat drum with studs around its edge and a lamp.
    private static Painter Mine(Painter painter, Color lamp)
    {
        for (var i = 0; i < 8; i++)
        {
            // Eight studs are 45 degrees apart. The 0.39 radians turn them by about half a step,
            // so that none is straight above, below or beside the centre. The first is at about
            // (0.63, 0.82), to the lower right.
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 8 + 0.39f);
            painter.Disc(new Vector2(0.5f + sine * 0.35f, 0.5f + cosine * 0.35f), 0.07f, Steel);
        }
        // The drum comes after the studs and hides their inner halves. They still show out to 0.35
        // + 0.07 = 0.42 from the centre. The lamp comes last, over its paler glow.
        return painter
            .Disc(new(0.5f, 0.5f), 0.35f, DarkSteel).Ring(new(0.5f, 0.5f), 0.32f, 0.05f, Steel)
            .Disc(new(0.5f, 0.5f), 0.15f, Steel.WithAlpha(0.5f)).Disc(new(0.5f, 0.5f), 0.1f, lamp);
    }

    // Draws upright rockets in front of the legs of their launcher.
    private static Painter Rockets(Painter painter, float[] columns, float radius)
    {
        painter.Line(new(0.5f, 0.6f), new(0.2f, 0.95f), 0.08f, DarkSteel)
            .Line(new(0.5f, 0.6f), new(0.8f, 0.95f), 0.08f, DarkSteel);
        // Each column is the middle of a rocket, so neighbours must be more than two radii apart.
        // In the twin launcher, 0.14 and 0.34 with a radius of 0.085 leave a gap of 0.03.
        foreach (var x in columns)
        {
            // The nose starts at y = 0.31, slightly below the body's top at 0.3, so that no gap
            // shows between them.
            painter
                .Box(new Rect(x - radius, 0.3f, radius * 2, 0.5f), Color.White, 0.02f)
                .Polygon(Red, new(x - radius, 0.31f), new(x, 0.04f), new(x + radius, 0.31f));
        }
        return painter;
    }

    /// <summary>
    /// Draws a drone from above, with four rotors on crossed arms. The rotors' centres are 0.24
    /// from the edges, so a radius must stay below that to fit into the picture; the largest in use
    /// is 0.2.
    /// </summary>
    private static Painter Rotors(Painter painter, float radius, Color body)
    {
        foreach (var x in (float[])[0.24f, 0.76f])
        {
            foreach (var y in (float[])[0.24f, 0.76f])
            {
                painter.Line(new Vector2(0.5f), new Vector2(x, y), 0.07f, DarkSteel)
                    .Ring(new Vector2(x, y), radius, 0.045f, Steel)
                    .Disc(new Vector2(x, y), 0.04f, Steel);
            }
        }
        // The body comes after all the arms, to cover the point where they meet.
        return painter.Disc(new(0.5f, 0.5f), 0.14f, DarkSteel).Disc(new(0.5f, 0.5f), 0.1f, body);
    }

    /// <summary>
    /// Draws a horseshoe magnet in the lower right corner, with its opening downwards. The function
    /// for the bend gives a distance that is negative inside the shape: at (0.78, 0.66) it is |0.12
    /// - 0.12| - 0.045 = -0.045, so that point is red. Below y = 0.78 it gives 1, which cuts the
    /// ring in half. The legs continue the bend, because they stand at 0.78 - 0.12 = 0.66 and 0.78
    /// + 0.12 = 0.9 and are as thick, 0.09. The white tips come last, to cover the legs' ends.
    /// </summary>
    private static Painter Magnet(Painter painter) => painter
        .Line(new(0.66f, 0.98f), new(0.66f, 0.78f), 0.09f, Red)
        .Line(new(0.9f, 0.98f), new(0.9f, 0.78f), 0.09f, Red)
        .Shape(Red, 0, static at =>
            at.Y > 0.78f ? 1 : MathF.Abs(Vector2.Distance(at, new Vector2(0.78f, 0.78f)) - 0.12f) - 0.045f)
        .Box(new Rect(0.61f, 0.9f, 0.1f, 0.09f), Color.White)
        .Box(new Rect(0.85f, 0.9f, 0.1f, 0.09f), Color.White);

    /// <summary>
    /// The ring's radius of 0.2 is larger than the lamp's glow of 0.15, and the four lines stop
    /// 0.14 from the centre, so the lamp stays visible.
    /// </summary>
    private static Painter Sight(Painter painter) => painter
        .Ring(new(0.5f, 0.5f), 0.2f, 0.035f, Color.White)
        .Line(new(0.5f, 0.2f), new(0.5f, 0.36f), 0.035f, Color.White)
        .Line(new(0.5f, 0.64f), new(0.5f, 0.8f), 0.035f, Color.White)
        .Line(new(0.2f, 0.5f), new(0.36f, 0.5f), 0.035f, Color.White)
        .Line(new(0.64f, 0.5f), new(0.8f, 0.5f), 0.035f, Color.White);

    /// <summary>
    /// Both rings lie outside the studs, which reach 0.42, and inside the picture's edge at 0.5.
    /// The outer one is fainter, as if the signal faded.
    /// </summary>
    private static Painter Waves(Painter painter) => painter
        .Ring(new(0.5f, 0.5f), 0.44f, 0.025f, Gold.WithAlpha(0.9f)).Ring(new(0.5f, 0.5f), 0.485f, 0.02f, Gold.WithAlpha(0.5f));
}
