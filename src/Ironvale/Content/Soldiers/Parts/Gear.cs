using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

/// <summary>Things that soldiers wear on the chest and the back. Their positions are relative to the bone of the spine.</summary>
internal static class Gear
{
    private const int Leather = 0x5B4330;

    public static MeshBuilder Backpack(this MeshBuilder b, int colour, int roll, float size = 1)
    {
        b.Plain(colour).Box(new(0, 0.26f, -0.16f - 0.12f * size), new(0.36f * size, 0.4f * size, 0.24f * size), 0.05f);
        b.Box(new(0, 0.17f, -0.17f - 0.25f * size), new(0.24f * size, 0.18f * size, 0.06f), 0.02f);
        b.Plain(roll).Cylinder(
            new(-0.25f * size, 0.26f + 0.26f * size, -0.27f), new(0.25f * size, 0.26f + 0.26f * size, -0.27f), 0.085f * size,
            sides: 7, bevel: 0.02f);
        return b.Straps(Leather);
    }

    public static MeshBuilder Straps(this MeshBuilder b, int colour) => b.BothSides(side => side.Plain(colour)
        .Box(new(0.15f, 0.32f, 0.155f), new(0.06f, 0.36f, 0.03f), 0.008f)
        .Box(new(0.15f, 0.505f, 0), new(0.06f, 0.03f, 0.33f), 0.008f));

    /// <summary>Adds a vest with pockets.</summary>
    public static MeshBuilder Vest(this MeshBuilder b, int colour, int pockets)
    {
        b.Plain(colour).Block(new(0, 0.08f, 0), new(0.46f, 0.32f), new(0.5f, 0.37f), 0.37f, 0.06f);
        for (var i = -1; i <= 1; i++)
            b.Plain(pockets).Box(new(i * 0.14f, 0.16f, 0.175f), new(0.11f, 0.13f, 0.06f), 0.02f);
        return b;
    }

    /// <summary>Adds a bright vest with a pale stripe, visible from far away.</summary>
    public static MeshBuilder BrightVest(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Block(new(0, 0.02f, 0), new(0.44f, 0.3f), new(0.53f, 0.36f), 0.46f, 0.07f);
        return b.Plain(0xF2F5F0).Block(new(0, 0.16f, 0), new(0.485f, 0.335f), new(0.5f, 0.345f), 0.06f, 0.01f);
    }

    /// <summary>Adds a radio with a long aerial on the back.</summary>
    public static MeshBuilder Radio(this MeshBuilder b, int colour)
    {
        b.Plain(colour).Box(new(0, 0.28f, -0.26f), new(0.34f, 0.4f, 0.2f), 0.04f)
            .Plain(0x1F2326).Box(new(0.06f, 0.38f, -0.37f), new(0.14f, 0.1f, 0.03f), 0.01f);
        b.Plain(0x24262A).Cylinder(new(-0.13f, 0.45f, -0.27f), new(-0.13f, 1.45f, -0.33f), 0.018f, 0.009f, 4)
            .Plain(0xE0483A).Ball(new(-0.13f, 1.46f, -0.33f), 0.035f, isFine: false);
        return b.Straps(0x2F3A2C);
    }

    /// <summary>Adds a belt of cartridges across the chest.</summary>
    public static MeshBuilder Bandolier(this MeshBuilder b, int belt, int cartridges = 0xE0B23C)
    {
        for (var i = 0; i < 6; i++)
        {
            var at = new Vector3(-0.2f + i * 0.08f, 0.44f - i * 0.075f, 0.165f);
            b.At(at, Rotations.FromEuler(0, 0, -43)).Plain(belt).Box(default, new(0.1f, 0.1f, 0.04f), 0.01f);
            b.Plain(cartridges).Box(new(0, 0.01f, 0.03f), new(0.035f, 0.1f, 0.035f), 0.01f);
        }
        return b.Home();
    }

    public static MeshBuilder Tie(this MeshBuilder b, int colour, int shirt)
    {
        b.Plain(shirt).Box(new(0, 0.36f, 0.15f), new(0.17f, 0.27f, 0.03f), 0.01f);
        return b.Plain(colour).Block(new(0, 0.16f, 0.17f), new(0.1f, 0.03f), new(0.05f, 0.03f), 0.3f, 0.01f)
            .Box(new(0, 0.47f, 0.16f), new(0.08f, 0.06f, 0.05f), 0.015f);
    }

    /// <summary>Adds the painted ribs and breastbone of a skeleton costume.</summary>
    public static MeshBuilder Bones(this MeshBuilder b, int colour = 0xF2EEDF)
    {
        b.Plain(colour).Box(new(0, 0.27f, 0.155f), new(0.05f, 0.34f, 0.035f), 0.01f);
        for (var i = 0; i < 4; i++)
        {
            var height = 0.4f - i * 0.09f;
            b.Pair(new(0.1f, height, 0.155f), new(0, 0, -10), new(0.17f - i * 0.018f, 0.045f, 0.035f), 0.012f);
        }
        return b;
    }

    /// <summary>Adds a scarf around the neck, with one end down the chest.</summary>
    public static MeshBuilder Shawl(this MeshBuilder b, int colour, int stripes)
    {
        b.Plain(colour).Cylinder(new(0, 0.46f, 0), new(0, 0.56f, 0), 0.25f, 0.21f, 8, 0.03f);
        b.Box(new(0.11f, 0.3f, 0.185f), new(0.13f, 0.36f, 0.04f), 0.012f);
        for (var i = 0; i < 2; i++)
            b.Plain(stripes).Box(new(0.11f, 0.22f + i * 0.14f, 0.19f), new(0.135f, 0.06f, 0.045f), 0.008f);
        return b;
    }

    public static MeshBuilder Pouches(this MeshBuilder b, int colour) => b.BothSides(side =>
        side.Plain(colour).Box(new(0.13f, 0.02f, 0.16f), new(0.14f, 0.13f, 0.08f), 0.025f));

    /// <summary>Adds a metal badge on the chest.</summary>
    public static MeshBuilder Badge(this MeshBuilder b, int colour = 0xF2C23A) =>
        b.Plain(colour).Box(new(-0.13f, 0.37f, 0.165f), new(0.08f, 0.09f, 0.03f), 0.02f);

    /// <summary>Adds a tear in the cloth, with skin showing, and a patch.</summary>
    public static MeshBuilder Tears(this MeshBuilder b, int skin, int patch)
    {
        b.Plain(skin).At(new(-0.12f, 0.24f, 0.148f), Rotations.FromEuler(0, 0, 24))
            .Box(default, new(0.16f, 0.12f, 0.02f), 0.01f)
            .Home();
        return b.Plain(patch).At(new(0.12f, 0.38f, 0.16f), Rotations.FromEuler(0, 0, -9))
            .Box(default, new(0.12f, 0.11f, 0.02f), 0.01f)
            .Home();
    }
}
