/*
 * Shapes hats from turned profiles, cylinders, blocks and boxes, added to the builder that is
 * passed in and then returned, so a hat can follow the face in one chain. In a turned profile each
 * pair is a distance along the axis and a radius there. A colour holds until the next Plain, so
 * every part in another colour starts with one. Methods that place a shape with At go back with
 * Home before they end, which keeps later shapes in the space of the head.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

/// <summary>
/// Hats, in the space of the head's bone. From above, a soldier's hat is what players see most of, so hats are large and have
/// clear colours.
/// </summary>
internal static class Hats
{
    /// <summary>Adds a round steel helmet with a rim.</summary>
    public static MeshBuilder Helmet(this MeshBuilder b, int colour, int? band = null)
    {
        // The radius shrinks from 0.285 at the rim to 0.05 at a height of 0.29, so the dome ends
        // near y 0.54, well above the head's top at 0.4.
        b.Plain(colour).Turned(
            new(0, 0.25f, -0.01f), new(0, 1, -0.01f), 8, new(0, 0.285f), new(0.05f, 0.275f), new(0.16f, 0.25f),
            new(0.25f, 0.17f), new(0.29f, 0.05f));
        // Null means no band, while 0 would be a black one. The band's radius is about 0.01 to
        // 0.02 larger than the dome's at the same height, which keeps it visible.
        if (band is { } strap)
            b.Plain(strap).Turned(new(0, 0.27f, -0.01f), new(0, 1, -0.01f), 8, new(0, 0.29f), new(0.075f, 0.284f));
        return b;
    }

    /// <summary>Adds a cap with a peak and a badge.</summary>
    public static MeshBuilder PeakedCap(this MeshBuilder b, int colour, int band, int badge = 0xF2C23A)
    {
        b.Plain(band).Turned(new(0, 0.3f, 0), new(0, 1, 0), 8, new(0, 0.24f), new(0.07f, 0.245f));
        // The crown starts at 0.36, inside the band that ends at 0.37, so no gap shows. It bulges
        // to 0.315, wider than the band, and leans forwards.
        b.Plain(colour).Turned(
            new(0, 0.36f, 0), new(0, 1, 0.06f), 8, new(0, 0.245f), new(0.07f, 0.315f), new(0.11f, 0.3f), new(0.13f, 0.2f));
        // The peak slopes, so it needs its own placement. Home must come before the badge, whose
        // position is meant for the untilted head.
        b.Plain(0x1D1E24).At(new(0, 0.31f, 0.2f), Rotations.FromEuler(18, 0, 0))
            .Block(default, new(0.4f, 0.2f), new(0.38f, 0.18f), 0.03f, 0.01f)
            .Home();
        return b.Plain(badge).Box(new(0, 0.38f, 0.255f), new(0.07f, 0.07f, 0.03f), 0.015f);
    }

    public static MeshBuilder Beret(this MeshBuilder b, int colour, int badge = 0xF2C23A)
    {
        // The axis leans to the right and backwards, so the cloth hangs lower on the right. The
        // badge therefore sits on the raised left side.
        b.Plain(colour).Turned(
            new(0, 0.3f, 0), new(0.12f, 1, -0.06f), 8, new(0, 0.235f), new(0.04f, 0.24f), new(0.09f, 0.32f),
            new(0.15f, 0.26f), new(0.18f, 0.08f));
        return b.Plain(badge).Box(new(-0.11f, 0.37f, 0.23f), new(0.06f, 0.07f, 0.03f), 0.015f);
    }

    public static MeshBuilder Hood(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Block(new(0, -0.04f, -0.03f), new(0.46f, 0.4f), new(0.44f, 0.42f), 0.52f, 0.09f);
        // This dark panel ends at z 0.195, in front of the cloth and the skin, and looks like a
        // shadowed opening. Eyes reach 0.21 and still show through it.
        return b.Plain(0x232126).Box(new(0, 0.17f, 0.165f), new(0.33f, 0.27f, 0.06f), 0.05f);
    }

    /// <summary>Adds a cloth around the head, with a knot at the back.</summary>
    public static MeshBuilder Bandana(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Block(new(0, 0.28f, 0), new(0.45f, 0.43f), new(0.36f, 0.34f), 0.17f, 0.05f);
        return b.Pair(new(0.06f, 0.23f, -0.28f), new(40, -24, 0), new(0.09f, 0.2f, 0.035f), 0.012f);
    }

    /// <summary>Adds a knitted cap with a turned-up rim.</summary>
    public static MeshBuilder WoolCap(this MeshBuilder b, int colour, int rim, int? bobble = null)
    {
        b.Plain(colour)
            .Turned(new(0, 0.28f, 0), new(0, 1, 0), 8, new(0, 0.25f), new(0.12f, 0.25f), new(0.22f, 0.17f), new(0.25f, 0.05f));
        // The rim's radius of 0.27 lies 0.02 outside the cap's 0.25, so it looks like a folded
        // layer.
        b.Plain(rim).Turned(new(0, 0.26f, 0), new(0, 1, 0), 8, new(0, 0.27f), new(0.09f, 0.27f));
        // The ball's centre is 0.03 above the cap's end at 0.53, so with its radius of 0.08 it
        // sinks in and does not float.
        return bobble is { } ball ? b.Plain(ball).Ball(new(0, 0.56f, 0), 0.08f, isFine: false) : b;
    }

    public static MeshBuilder PartyHat(this MeshBuilder b, int colour, int tip = 0xFFFFFF)
    {
        b.Plain(colour).Cylinder(new(0, 0.37f, 0), new(0, 0.82f, 0), 0.19f, 0.012f, 8);
        // The stripe follows the cone's slope: the cone's radius is about 0.150 and 0.131 at these
        // two heights, and the stripe is some 0.005 wider at both.
        b.Plain(0xFFE36A).Cylinder(new(0, 0.47f, 0), new(0, 0.52f, 0), 0.155f, 0.135f, 8);
        return b.Plain(tip).Ball(new(0, 0.82f, 0), 0.055f, isFine: false);
    }

    public static MeshBuilder Sombrero(this MeshBuilder b, int colour, int rim)
    {
        // The profile runs inwards along the underside and out again along the top, which gives
        // the brim thickness. Its edge is higher than its middle, so it curls up.
        b.Plain(rim).Turned(
            new(0, 0.34f, 0), new(0, 1, 0), 12, new(0.08f, 0.55f), new(0.03f, 0.45f), new(0, 0.25f), new(0.03f, 0.25f),
            new(0.06f, 0.45f), new(0.115f, 0.55f));
        b.Plain(colour).Turned(
            new(0, 0.35f, 0), new(0, 1, 0), 12, new(0, 0.36f), new(0.05f, 0.36f), new(0.06f, 0.24f), new(0.22f, 0.17f),
            new(0.27f, 0.08f));
        return b.Plain(0xF7D23E).Cylinder(new(0, 0.42f, 0), new(0, 0.47f, 0), 0.245f, 0.225f, 12);
    }

    /// <summary>Adds a pilot's helmet with a closed visor.</summary>
    public static MeshBuilder FlyingHelmet(this MeshBuilder b, int colour, int visor)
    {
        b.Plain(colour).Turned(
            new(0, 0.08f, -0.01f), new(0, 1, -0.01f), 8, new(0, 0.24f), new(0.1f, 0.285f), new(0.27f, 0.29f),
            new(0.38f, 0.2f), new(0.43f, 0.07f));
        // Only the visor is tilted; the crest after it needs the head's own space again.
        b.Plain(visor).At(new(0, 0.23f, 0.19f), Rotations.FromEuler(-6, 0, 0)).Box(default, new(0.38f, 0.17f, 0.14f), 0.05f)
            .Home();
        return b.Plain(0xE0552E).Box(new(0, 0.47f, -0.01f), new(0.07f, 0.1f, 0.42f), 0.02f);
    }

    /// <summary>Adds a police helmet with a glass visor.</summary>
    public static MeshBuilder RiotHelmet(this MeshBuilder b, int colour)
    {
        // Helmet begins at y 0.25, so this box continues the shell down to y 0 to guard the neck.
        b.Helmet(colour).Plain(colour).Box(new(0, 0.14f, -0.16f), new(0.44f, 0.28f, 0.12f), 0.05f);
        return b.Plain(0x8FC4DE).At(new(0, 0.2f, 0.27f), Rotations.FromEuler(-8, 0, 0))
            .Box(default, new(0.42f, 0.34f, 0.025f), 0.01f)
            .Home();
    }

    public static MeshBuilder TopHat(this MeshBuilder b, int colour, int band)
    {
        b.Plain(colour).Cylinder(new(0, 0.37f, 0), new(0, 0.41f, 0), 0.34f, sides: 10)
            .Cylinder(new(0, 0.4f, 0), new(0.02f, 0.74f, -0.02f), 0.21f, 0.23f, 10);
        return b.Plain(band).Cylinder(new(0, 0.41f, 0), new(0, 0.48f, 0), 0.22f, 0.222f, 10);
    }

    /// <summary>Adds a tall white cook's hat.</summary>
    public static MeshBuilder ChefsHat(this MeshBuilder b) => b.Plain(0xF5F1E6)
        .Cylinder(new(0, 0.34f, 0), new(0, 0.52f, 0), 0.22f, sides: 9)
        .Ball(new(0.03f, 0.6f, 0), 0.27f, 0.12f, squash: 0.6f);

    /// <summary>Adds a long cap whose tip hangs to one side.</summary>
    public static MeshBuilder Nightcap(this MeshBuilder b, int colour, int rim)
    {
        b.Plain(rim).Cylinder(new(0, 0.3f, 0), new(0, 0.39f, 0), 0.26f, sides: 8, bevel: 0.02f);
        // The second cylinder starts a little below the end of the first and inside it, which
        // hides the bend where the cap folds over.
        b.Plain(colour).Cylinder(new(0, 0.36f, 0), new(0.1f, 0.62f, -0.04f), 0.24f, 0.13f, 8)
            .Cylinder(new(0.08f, 0.59f, -0.03f), new(0.36f, 0.45f, -0.1f), 0.14f, 0.04f, 7);
        return b.Plain(rim).Ball(new(0.38f, 0.42f, -0.1f), 0.07f, isFine: false);
    }

    public static MeshBuilder Crown(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Cylinder(new(0, 0.34f, 0), new(0, 0.44f, 0), 0.24f, 0.25f, 10);
        // Five points, 72 degrees apart, close the circle.
        for (var i = 0; i < 5; i++)
        {
            var turn = Rotations.FromEuler(0, i * 72, 0);
            // The same turn moves the point around the ring and faces it outwards, so its lean of
            // 0.02 always goes away from the middle. For i = 1 the point is 0.209 to the side and
            // 0.068 forwards.
            b.At(Vector3.Transform(new(0, 0.42f, 0.22f), turn), turn).Cylinder(default, new(0, 0.17f, 0.02f), 0.085f, 0.01f, 4);
        }
        return b.Home();
    }

    /// <summary>Adds a cap with two horns and bells.</summary>
    public static MeshBuilder JestersCap(this MeshBuilder b, int left, int right)
    {
        // The sides have different colours, so each is built in turn, with side as the sign of x.
        // The two blocks are 0.23 wide and centred 0.115 from the middle, so they meet at x 0 at
        // the base.
        foreach (var (side, colour) in (ReadOnlySpan<(float, int)>)[(-1, left), (1, right)])
        {
            b.Plain(colour).Block(new(side * 0.115f, 0.27f, 0), new(0.23f, 0.45f), new(0.18f, 0.34f), 0.2f, 0.04f);
            b.Cylinder(new(side * 0.1f, 0.4f, 0), new(side * 0.36f, 0.52f, 0), 0.13f, 0.07f, 7)
                .Cylinder(new(side * 0.34f, 0.53f, 0), new(side * 0.44f, 0.34f, 0), 0.075f, 0.025f, 7);
            b.Plain(0xFFD447).Ball(new(side * 0.45f, 0.31f, 0), 0.06f, isFine: false);
        }
        return b;
    }
}
