/*
 * Draws coins, a chest, a crown and medals into a mesh builder that the caller owns and finishes.
 * GoodsPictures looks these methods up by name and turns the results into pictures. A colour or a
 * placement set on the builder holds for the shapes that follow, so the order of calls matters.
 * Methods that set a placement end with Home or call it before they return to the model's own
 * axes.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items.Goods;

/// <summary>Models of coins, and of the boosters that increase a player's rewards for a while.</summary>
internal static class BoosterGoods
{
    private const int Gold = 0xF2B53A;
    private const int DarkGold = 0xD18F26;
    private const int Wood = 0x9A6436;

    public static void Coins(MeshBuilder b)
    {
        Stack(b, new(-0.36f, 0, -0.1f), 6);
        Stack(b, new(0.3f, 0, -0.3f), 8);
        Stack(b, new(0.14f, 0, 0.34f), 3);
        // The single coin leans in front of the stacks. Its darker disc ends at 0.1, just above
        // the coin's face at 0.09, so that it remains visible.
        b.At(new(-0.42f, 0.36f, 0.5f), Rotations.FromEuler(62, 0, 0))
            .Plain(Gold).Cylinder(default, new(0, 0.09f, 0), 0.34f, sides: 16, bevel: 0.02f)
            .Plain(DarkGold).Cylinder(new(0, 0.08f, 0), new(0, 0.1f, 0), 0.24f, sides: 16).Home();
    }

    /// <summary>A large coin with a clover leaf, which tells it apart from money.</summary>
    public static void LuckyCoin(MeshBuilder b)
    {
        // The vector front is half the coin's thickness. The shapes on the face are placed with
        // multiples of it, so they stay in front if the thickness changes.
        var middle = new Vector3(0, 0.6f, 0);
        var front = new Vector3(0, 0, 0.07f);
        b.At(default, Rotations.FromEuler(-30, 0, 0))
            .Plain(Gold).Cylinder(middle - front, middle + front, 0.62f, sides: 24, bevel: 0.04f)
            .Plain(DarkGold).Cylinder(middle, middle + front * 1.15f, 0.5f, sides: 24)
            .Plain(0x3F8F3A).Box(middle + new Vector3(0.1f, -0.3f, 0.1f), new(0.06f, 0.26f, 0.05f), 0.01f)
            .Plain(0x57B04A);
        // The leaves take the green that was set last in the chain above. They reach from 0.07 to
        // 0.14, past the dark disc that ends at about 0.08.
        foreach (var leaf in (Vector3[])[Vector3.UnitY, Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitX])
            b.Cylinder(middle + leaf * 0.18f + front, middle + leaf * 0.18f + front * 2, 0.16f, sides: 12);
        b.Home();
    }

    public static void Chest(MeshBuilder b)
    {
        b.Plain(Wood).Box(new(0, 0.3f, 0), new(1.2f, 0.6f, 0.8f), 0.04f)
            .Plain(Gold).Box(new(0, 0.6f, 0), new(1.1f, 0.1f, 0.7f), 0.03f);
        // The remainders scatter the seven coins without random numbers: x runs from -0.42 to
        // 0.42, z cycles through -0.16, 0 and 0.16, and the sideways tilt falls from 30 to -30
        // degrees.
        for (var i = 0; i < 7; i++)
            b.At(new(-0.42f + i * 0.14f, 0.66f, 0.16f * (i % 3 - 1)), Rotations.FromEuler(20 * (i % 2), 0, 30 - i * 10))
                .Plain(i % 2 == 0 ? Gold : DarkGold)
                .Cylinder(default, new(0, 0.06f, 0), 0.16f, sides: 12);
        // The placement's origin is the hinge at the upper rear edge. The lid is drawn forward
        // from there, so changing the angle opens or closes it without detaching it.
        b.At(new(0, 0.62f, -0.4f), Rotations.FromEuler(-58, 0, 0))
            .Plain(Wood).Box(new(0, 0.08f, 0.36f), new(1.2f, 0.18f, 0.76f), 0.06f);
        foreach (var x in (float[])[-0.42f, 0.42f])
            b.Plain(Gold).Box(new(x, 0.1f, 0.36f), new(0.12f, 0.2f, 0.8f), 0.02f);
        b.Home();
        // These bands use the same x values as those on the lid, but come after Home because the
        // body isn't tilted.
        foreach (var x in (float[])[-0.42f, 0.42f])
            b.Plain(Gold).Box(new(x, 0.3f, 0), new(0.12f, 0.62f, 0.84f), 0.02f);
        b.Plain(Gold).Box(new(0, 0.44f, 0.41f), new(0.2f, 0.24f, 0.05f), 0.02f);
    }

    public static void Crown(MeshBuilder b)
    {
        // An even number keeps the two gem colours alternating all the way round.
        const int points = 8;
        b.Plain(Gold).Turned(default, Vector3.UnitY, 24, new(0, 0.56f), new(0, 0.62f), new(0.26f, 0.62f), new(0.26f, 0.54f));
        b.Plain(0xB8322E).Cylinder(new(0, 0.1f, 0), new(0, 0.34f, 0), 0.54f, 0.4f, 16, 0.05f);
        for (var i = 0; i < points; i++)
        {
            b.At(default, i * 360f / points)
                .Plain(Gold).Block(new(0, 0.2f, 0.59f), new(0.42f, 0.06f), new(0.05f, 0.05f), 0.52f, 0.01f, new(0, 0.07f));
            // Both gems are drawn in the spike's placement, so they turn with it. The upper one
            // sits on the tip, the lower one on the band.
            b.Plain(i % 2 == 0 ? 0x4FB6E8 : 0xE0503F).Ball(new(0, 0.78f, 0.68f), 0.08f).Ball(new(0, 0.13f, 0.63f), 0.06f);
        }
        b.Home();
    }

    /// <param name="b">The builder that takes the shapes.</param>
    /// <param name="ribbon">The colour of the ribbon.</param>
    public static void Medal(MeshBuilder b, int ribbon)
    {
        // The medal leans back, so that its face catches the light.
        var lean = Rotations.FromEuler(-36, 0, 0);
        foreach (var side in (float[])[-1, 1])
        {
            // The position is leaned by hand because the placement replaces the former one and
            // doesn't add to it. In the quaternion product the right factor acts first: the ribbon
            // rolls in the medal's plane, then leans back.
            b.At(Vector3.Transform(new(side * 0.17f, 0.98f, -0.03f), lean), lean * Rotations.FromEuler(0, 0, side * 20))
                .Plain(ribbon).Box(default, new(0.26f, 0.74f, 0.04f), 0.01f);
            // The stripe is as thick as the ribbon but lies 0.01 further forward, so it shows on
            // the front.
            b.Plain(0xF2EFE6).Box(new(0, 0, 0.01f), new(0.07f, 0.75f, 0.04f), 0);
        }
        b.At(default, lean).Plain(Gold).Cylinder(new(0, 0.42f, -0.05f), new(0, 0.42f, 0.07f), 0.42f, sides: 18, bevel: 0.03f);
        b.Plain(DarkGold).Cylinder(new(0, 0.42f, 0.06f), new(0, 0.42f, 0.085f), 0.32f, sides: 18).Plain(0xFFE08A);
        // Each point of the star is two facets that share a ridge from the raised middle to the
        // tip. The inner corners lie 36 degrees to either side, where the neighbouring points, 72
        // degrees away, begin.
        for (var i = 0; i < 5; i++)
        {
            Vector3 Corner(float turn, float radius) => new(MathF.Sin(turn) * radius, 0.42f + MathF.Cos(turn) * radius, 0.1f);
            var at = i * MathF.Tau / 5;
            b.Facet(new Vector3(0, 0.42f, 0.14f), Corner(at + MathF.Tau / 10, 0.11f), Corner(at, 0.27f));
            b.Facet(new Vector3(0, 0.42f, 0.14f), Corner(at, 0.27f), Corner(at - MathF.Tau / 10, 0.11f));
        }
        b.Home();
    }

    private static void Stack(MeshBuilder b, Vector3 foot, int coins)
    {
        for (var i = 0; i < coins; i++)
        {
            // Small repeating shifts make the stack look uneven. Coin 5 moves by 0.02 in x and z
            // and starts at 0.5; with a height of 0.095 in steps of 0.1, coins never overlap.
            var at = foot + new Vector3(0.02f * (i % 3 - 1), i * 0.1f, 0.02f * (i % 2));
            b.Plain(i % 2 == 0 ? Gold : DarkGold).Cylinder(at, at + new Vector3(0, 0.095f, 0), 0.32f, sides: 16, bevel: 0.02f);
        }
    }
}
