using Ironvale.Content.Models;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The decoration of the battlefield after a victory: white flags, a spotlight and confetti.</summary>
internal static class PartyThings
{
    /// <summary>The distance from the top of the screen to the middle of the area that shows the player's tank.</summary>
    private const float PartyTop = 458;

    /// <summary>The height of the area that shows the player's tank.</summary>
    private const float PartyHeight = 300;

    private const float ConfettiHeight = 7;

    /// <summary>The distance in metres to the left and right of the winner at which confetti falls.</summary>
    private const float ConfettiAside = 6.5f;

    private static readonly int[] ConfettiColours = [0xFFC53D, 0xE84A8A, 0xF4F7FC, 0x3FC47A];

    // The cloth shines a little, because it would look grey in the evening light.
    private static readonly Material White = new("white flag", Surface.Solid) { Emission = 0.45f };

    /// <summary>
    /// The white flag of enemies that are left after the victory. Its size suits vehicles; that of soldiers is made smaller.
    /// </summary>
    public static readonly Template WhiteFlag = new("WhiteFlag", static flag =>
    {
        flag.Add(new MeshRenderer
        {
            Mesh = Template.Share(static () => new MeshBuilder().Vary(0).Plain(0xC9B48C)
                .Cylinder(new(0, 1, 0), new(0, 4.6f, 0), 0.06f, sides: 6).Build("pole of the white flag")),
        });
        new SceneObject("Cloth", flag).Add(new MeshRenderer
        {
            Mesh = Template.Share(BuildCloth),
            Material = White,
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

    /// <summary>Adds the view of the player's tank after a match or a level, beside the card with the results.</summary>
    /// <param name="all">The object that is active while the results are shown.</param>
    /// <param name="cardRoom">The width of the card, with the gap beside it.</param>
    public static VictoryParty AddParty(this UiRect all, float cardRoom)
    {
        var place = all.Add("Party");
        place.AnchorMin = Vector2.UnitY;
        place.AnchorMax = Vector2.One;
        place.OffsetMin = new Vector2(MenuFrame.Side, -PartyTop - PartyHeight / 2);
        place.OffsetMax = new Vector2(-MenuFrame.Side - cardRoom, -PartyTop + PartyHeight / 2);
        return all.Object.Add(new VictoryParty
        {
            m_Place = place,
            m_Guests =
            [
                Revellers.FlagWaver, Revellers.Fan, Revellers.King, Revellers.Skeleton, Revellers.FlagWaver, Revellers.Fan,
            ],
            m_Places =
            [
                new(3.9f, 1.8f), new(-3.2f, 3.2f), new(4.4f, -1.2f), new(1, 4.9f), new(5.8f, 0.6f), new(3, 4.6f),
                new(-4.4f, -1), new(-4.8f, 1.2f),
                // Farther places, for a tank in a narrow spot.
                new(2.2f, -4), new(-1.6f, 5.6f), new(-5.8f, 3.2f), new(6.2f, 3), new(-2.6f, -4.2f), new(5.6f, -3),
            ],
            m_Wrecks = static () => Wreck.Places,
            m_KeepWrecks = static keep => Wreck.StayVisible = keep,
            m_WhiteFlag = PartyThings.WhiteFlag,
            m_Spotlight = PartyThings.Spotlight,
            m_Confetti = PartyThings.Confetti,
        });
    }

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
