using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The decoration of the battlefield after a victory: white flags, a spotlight and confetti.</summary>
internal static class PartyThings
{
    private const float ConfettiHeight = 7;

    /// <summary>The distance in metres to the left and right of the winner at which confetti falls.</summary>
    private const float ConfettiAside = 6.5f;

    private static readonly int[] ConfettiColours = [0xFFC53D, 0xE84A8A, 0xF4F7FC, 0x3FC47A];

    /// <summary>
    /// The white flag of enemies that are left after the victory. Its size suits vehicles; that of soldiers is made smaller.
    /// </summary>
    public static readonly Template WhiteFlag = new("WhiteFlag", static flag =>
    {
        flag.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0).Plain(0xC9B48C).Cylinder(new(0, 1, 0), new(0, 4.6f, 0), 0.06f, sides: 6)
                .Build("pole of the white flag"),
        });
        // The cloth shines a little, because it would look grey in the evening light.
        new SceneObject("Cloth", flag).Add(new MeshRenderer
        {
            Mesh = BuildCloth(),
            Material = new("white flag", Surface.Solid) { Emission = 0.45f },
        });
    });

    /// <summary>The light on the winner.</summary>
    public static readonly Template Spotlight = new("Spotlight", static light =>
        light.Add(new PointLight { Colour = Color.FromRgb(0xFFD9A0), Range = 19 }));

    /// <summary>Confetti that falls on both sides of the winner as long as the celebration lasts.</summary>
    public static readonly Template Confetti = new("Confetti", static confetti =>
    {
        foreach (var aside in (ReadOnlySpan<float>)[-ConfettiAside, ConfettiAside])
        {
            foreach (var colour in ConfettiColours)
                new SceneObject("Colour", confetti)
                {
                    LocalPosition = new Vector3(aside, ConfettiHeight, 0),
                    LocalRotation = Rotations.Look(-Vector3.UnitY),
                }
                    .Add(new ParticleSystem { Settings = Falling(colour) });
        }
    });

    /// <summary>Builds a cloth with waves that hangs down a little.</summary>
    private static Mesh BuildCloth()
    {
        var cloth = new MeshBuilder().Vary(0);
        for (var i = 0; i < 6; i++)
        {
            var (near, far) = (Fold(i), Fold(i + 1));
            var height = Vector3.UnitY * 1.05f;
            cloth.Plain(i % 2 == 0 ? 0xFFFFFF : 0xDDE6F5).Facet(near, far, far + height, near + height)
                .Facet(near + height, far + height, far, near);
        }
        return cloth.Build("white flag");

        static Vector3 Fold(int i) => new(i * 0.28f, 3.45f - i * i * 0.012f, i % 2 * 0.16f);
    }

    private static ParticleSettings Falling(int colour) => new()
    {
        Loops = true,
        PerSecond = 3.5f,
        Lifetime = new(4.5f, 5.5f),
        Speed = new(1.2f, 1.7f),
        Spread = 8,
        Radius = 2.4f,
        Size = new(0.13f, 0.21f),
        Spin = new(120, 420),
        SizeOverLife = new(new CurveKey(0, 0), new CurveKey(0.05f, 1), new CurveKey(0.95f, 1), new CurveKey(1, 0)),
        ColourOverLife = new((0, Color.FromRgb(colour))),
        Region = Sprites.Full,
    };
}
