/*
 * Builds the screens of two detectors as templates, a radar and a satellite. Each template calls
 * AddFace for a canvas with a round face, puts the system that does the detecting on that face,
 * and adds an owner component to the artefact that refers to the system. The systems get pairs of
 * a layer mask and a dot template, which decide what is detected and how it is marked. Only the
 * radar has sweep lines; only the satellite has an entry for boxes.
 */
using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// Equipment that shows other units on its owner's screen. The satellite also shows pick-ups if the player has bought an upgrade
/// for that. <see cref="RadarSystem"/> and <see cref="SatelliteSystem"/> are the behaviour.
/// </summary>
public static class Detectors
{
    private const float Size = 168;

    /// <summary>The range in metres.</summary>
    private const float Range = 70;

    private static readonly Color Green = Color.FromRgb(0x6FE3A5);
    private static readonly Color Blue = Color.FromRgb(0x78B4FF);

    private static readonly Template Tank = Dot("DetectedTank", 15, Theme.Bad);
    private static readonly Template Soldier = Dot("DetectedSoldier", 8, Color.FromRgb(0xFFB347));
    private static readonly Template Box = Dot("DetectedBox", 11, Color.FromRgb(0xFFE28A), isSquare: true);

    // A bright line with a fading area behind it.
    private static readonly Texture Sweep = new("radar sweep", 256, 256, static painter => painter.Fill(static at =>
    {
        // Measures how far a point lies behind the line, as a share of a full turn. Straight up
        // gives 0 and straight left gives 0.25; straight right gives -0.25, which the next step
        // wraps to 0.75. The fading area therefore lies to the left of a line that points up.
        var away = at - new Vector2(0.5f);
        var behind = MathF.Atan2(-away.X, -away.Y) / MathF.Tau;
        behind = behind < 0 ? behind + 1 : behind;
        // Softens the rim: the value is 1 up to a radius of 0.4725 and falls to 0 at 0.485, which
        // keeps the corners of the square picture transparent.
        var edge = Math.Clamp((0.485f - away.Length()) * 80, 0, 1);
        // The first 0.008 of a turn, about 3 degrees, is the bright line. Behind it the opacity
        // starts near 0.5 and reaches 0 at 0.22 of a turn, so at 0.11 it is 0.25.
        return Green.WithAlpha(edge * (behind < 0.008f ? 0.95f : 0.5f * MathF.Max(0, 1 - behind / 0.22f)));
    }));

    public static readonly Template Radar = new(nameof(Radar), static artefact =>
    {
        var face = AddFace(artefact, "Radar", Align.Left, Green, 0x0D2A22);
        var system = face.Object.Add(new RadarSystem
        {
            m_maxDistance = Range,
            m_detectLayer = [new(Tanks, Tank), new(Soldiers, Soldier)],
            m_sonar = AddLine(face, "Line"),
            m_sonar2 = AddLine(face, "Line back"),
        });
        // Both lines use the same picture and fill the same area. The second starts hidden, so at
        // first just one is visible.
        system.m_sonar2.Object.Active = false;
        artefact.Add(new OwnerRadar { m_radarSystem = system });
    });

    public static readonly Template Satelite = new(nameof(Satelite), static artefact =>
    {
        // The satellite's picture is below that of the radar, since a player can have both.
        var face = AddFace(artefact, "Satellite", Align.BottomLeft, Blue, 0x10203F);
        // The index 2 is the zero-based position of the boxes in m_detectLayer. Whoever reorders
        // or inserts entries there must change it too.
        artefact.Add(new OwnerSatellite
        {
            m_radarSystem = face.Object.Add(new SatelliteSystem
            {
                m_maxDistance = Range,
                m_detectLayer = [new(Tanks, Tank), new(Soldiers, Soldier), new(Boxes, Box)],
                m_IndexLayerPowerUp = 2,
            }),
        });
    });

    /// <summary>
    /// A bit mask, not a layer number. The shift binds more tightly than the bar, so each layer
    /// becomes one bit before the bits are joined.
    /// </summary>
    private static int Tanks => 1 << GameLayers.Players | 1 << GameLayers.Vehicles | Layers.Mask("Bos", "Enemy");

    private static int Soldiers => 1 << GameLayers.Terrorist | 1 << GameLayers.Military;

    private static int Boxes => Layers.Mask("Powerups", "DestructiblePeakUps");

    /// <summary>
    /// The artefact needs its UiRect before the plate can be added, because Require looks it up.
    /// The face is returned so that the caller can attach the system and the lines to it.
    /// </summary>
    private static UiRect AddFace(SceneObject artefact, string name, Align corner, Color colour, int ground)
    {
        artefact.Add<UiRect>();
        // The canvas is drawn behind the match's display and the menus.
        artefact.Add(new Canvas { Order = -1 });
        var plate = artefact.Require<UiRect>().Add("Plate");
        // The left alignment is centred vertically and needs no vertical offset; the corner
        // alignment keeps 20 from both edges.
        plate.At(corner, 20, corner == Align.Left ? 0 : 20, Size, Size);
        var face = plate.AddImage(name, Template.Share(() => new Texture(name + " face", 256, 256, painter =>
        {
            painter.Disc(new(0.5f, 0.5f), 0.495f, Color.FromRgb(0x0C1220).WithAlpha(0.85f))
                .Disc(new(0.5f, 0.5f), 0.475f, Color.FromRgb(ground).WithAlpha(0.85f));
            // The rings lie at about a third and two thirds of the way to the rim at 0.475.
            foreach (var radius in (float[])[0.16f, 0.32f])
                painter.Ring(new(0.5f, 0.5f), radius, 0.008f, colour.WithAlpha(0.45f));
            painter.Line(new(0.5f, 0.03f), new(0.5f, 0.97f), 0.006f, colour.WithAlpha(0.35f))
                .Line(new(0.03f, 0.5f), new(0.97f, 0.5f), 0.006f, colour.WithAlpha(0.35f))
                .Ring(new(0.5f, 0.5f), 0.475f, 0.018f, colour)
                .Polygon(Color.White, new(0.5f, 0.46f), new(0.47f, 0.54f), new(0.53f, 0.54f));
        })));
        face.TakesPointer = false;
        face.Object.Add<TakesPlace>();
        return face.Rect;
    }

    private static UiRect AddLine(UiRect face, string name)
    {
        var line = face.AddImage(name, Sweep);
        line.TakesPointer = false;
        // Covers the whole face, so the centre of the sweep falls on the centre of the face.
        line.Rect.Fill();
        return line.Rect;
    }

    private static Template Dot(string name, float size, Color colour, bool isSquare = false)
    {
        // The shape is white on a dark rim, and the image's colour tints it. The picture is made
        // once per call, outside the template's function, so the dots from one template share it.
        // The discard turns the conditional expression into a statement, which the painter's
        // function needs.
        var picture = new Texture(name, 64, 64, painter => _ = isSquare
            ? painter.Box(new Rect(0.1f, 0.1f, 0.8f, 0.8f), Color.FromRgb(0x10151F), 0.12f)
                .Box(new Rect(0.2f, 0.2f, 0.6f, 0.6f), Color.White, 0.06f)
            : painter.Disc(new(0.5f, 0.5f), 0.46f, Color.FromRgb(0x10151F)).Disc(new(0.5f, 0.5f), 0.34f, Color.White));
        return new Template(name, dot =>
        {
            dot.Add<UiRect>().Size = new Vector2(size);
            dot.Add(new Image { Texture = picture, Color = colour, TakesPointer = false });
        });
    }
}
