using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>Signs on the battlefield that tell the player of important moments.</summary>
public static class MomentSigns
{
    private static readonly Color Gold = Color.FromRgb(0xFFD35C);
    private static readonly Color Shield = Color.FromRgb(0x9CCBFF);
    private static readonly Color Edge = Color.FromRgb(0x10151F).WithAlpha(0.9f);

    /// <summary>The damage of the player's hit. It is beside the tank, because its name and health are above.</summary>
    public static readonly Template Hit = new("HitSign", static sign =>
    {
        var text = AddText(AddContent(sign, rise: 0), "Damage", new TextLook(FontFace.Bold, 26, Theme.Text), 30);
        sign.Add(new FloatingSign { m_Text = text, m_Group = text.Object.Parent!.Require<UiGroup>(), m_Seconds = 0.35f });
    });

    /// <summary>The points for a kill, and the name of the destroyed tank's player.</summary>
    public static readonly Template Kill = new("KillSign", static sign =>
    {
        var content = AddContent(sign, rise: 3.6f);
        // The game's short messages to the player avoid this area.
        content.Size = new Vector2(260, 150);
        var text = AddText(content, "Points", new TextLook(FontFace.Bold, 56, Gold), 64);
        text.Rect.AnchoredPosition += new Vector2(0, 40);
        var note = AddText(content, "Victim", new TextLook(FontFace.Bold, 20, Theme.Text), 26);
        // Players choose their names themselves, so tags for colour and size in them are shown as plain text.
        note.Tags = false;
        sign.Add(new FloatingSign { m_Text = text, m_Note = note, m_Group = content.Object.Require<UiGroup>() });
    });

    /// <summary>Says that a target can't be damaged yet, and what the player has to do first.</summary>
    public static readonly Template Shielded = new("ShieldedSign", static sign =>
    {
        var content = AddContent(sign, rise: 4.2f);
        var text = AddText(content, "Text", new TextLook(FontFace.Bold, 28, Shield), 34);
        text.Rect.AnchoredPosition += new Vector2(0, 28);
        var note = AddText(content, "First", new TextLook(FontFace.Bold, 20, Theme.Text), 26);
        sign.Add(new FloatingSign { m_Text = text, m_Note = note, m_Group = content.Object.Require<UiGroup>(), m_Seconds = 2 });
    });

    /// <summary>Says which equipment out of a crate now fights for the player.</summary>
    public static readonly Template Placed = new("PlacedSign", static sign =>
    {
        var text = AddText(AddContent(sign, rise: 3.4f), "Equipment", new TextLook(FontFace.Bold, 24, Theme.Text), 30);
        sign.Add(new FloatingSign { m_Text = text, m_Group = text.Object.Parent!.Require<UiGroup>(), m_Seconds = 2.5f });
    });

    /// <summary>A short advice on the battlefield.</summary>
    public static readonly Template Advice = new("Advice", static sign =>
    {
        VehicleSigns.AddCanvas(sign, rise: 0, keepsSize: true);
        var group = sign.Add(new UiGroup { TakesPointer = false });
        var plate = sign.Require<UiRect>().AddRow("Plate", 0, new Edges(10, 5));
        plate.FitsWidth = plate.FitsHeight = true;
        plate.Rect.At(Align.Centre, 0, 0, 100, 60);
        plate.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        var text = plate.Rect.AddLabel("Text", "", new TextLook(FontFace.Bold, 16, Theme.Text), Align.Centre);
        sign.Add(new TankAdvice { m_Text = text, m_Group = group, m_Plate = plate.Rect });
    });

    public static readonly Template KillerPlate = new("KillerPlate", static sign =>
    {
        VehicleSigns.AddCanvas(sign, rise: 4, keepsSize: true);
        var plate = sign.Require<UiRect>().AddRow("Plate", 12, new Edges(14, 8, 18, 8));
        plate.FitsWidth = true;
        plate.Stretches = false;
        plate.Align = Align.Centre;
        plate.Rect.At(Align.Centre, 0, 0, 100, 50);
        plate.Object.Add(new Panel
        {
            Style = Theme.Glass with { Radius = 25, Border = UI.Hud.KillerPlate.Colour, BorderWidth = 2 },
            TakesPointer = false,
        });
        var rank = plate.Rect.AddImage("Rank");
        rank.KeepsAspect = true;
        rank.Rect.AtLeast(32, 32);
        var name = plate.Rect.AddLabel("Name", "", new TextLook(FontFace.Bold, 26, Theme.Text));
        name.Tags = false;
        var weapon = plate.Rect.AddIcon("Weapon", Icons.Skull, 24, Gold);
        sign.Add(new KillerPlate { m_Plate = plate.Rect, m_Rank = rank, m_Name = name, m_Weapon = weapon });
    });

    public static readonly Template Way = new("DeadlyWay", static way =>
    {
        way.Layer = GameLayers.Signs;
        way.Add(new DeadlyWay { Colour = UI.Hud.KillerPlate.Colour, Width = 0.34f });
    });

    /// <summary>A mark that shows from which side the player's tank was hit.</summary>
    public static readonly Template HitSide =
        new("HitSide", static mark => AddMark(mark, UI.Hud.KillerPlate.Colour, 0.7f, new PassingMark
    {
        m_Degrees = 70,
        m_From = 4.6f,
        m_To = 4.1f,
        m_Seconds = 0.9f,
    }));

    /// <summary>A ring that spreads around the player's tank when it returns to the battle.</summary>
    public static readonly Template ReturnRing = new("ReturnRing", static mark => AddMark(mark, Color.White, 0.5f, new PassingMark
    {
        m_From = 1,
        m_To = 9,
        m_Seconds = 0.9f,
    }));

    /// <summary>
    /// Adds the gauge that shows how strong a shot becomes while the trigger is held: two arms on the ground around the tank, and
    /// a mark where the shot would land.
    /// </summary>
    public static void AddChargeGauge(SceneObject tank, GroundMark ring)
    {
        var gauge = new SceneObject("Charge", tank) { Layer = GameLayers.Signs };
        gauge.Add(new ChargeGauge
        {
            m_Track = AddArc(gauge, 0.8f, Edge.WithAlpha(0.4f)),
            m_Left = AddArc(gauge, 0.6f, Color.White),
            m_Right = AddArc(gauge, 0.6f, Color.White),
            m_Landing = AimMark.Landing,
            m_Frame = AimMark.Frame,
            m_Ring = ring,
        });
    }

    private static Line AddArc(SceneObject gauge, float width, Color colour) =>
        gauge.Add(new Line { Width = width, Colour = colour, IsOnGround = true, Enabled = false });

    private static void AddMark(SceneObject mark, Color colour, float width, PassingMark passing)
    {
        mark.Layer = GameLayers.Signs;
        passing.m_Line = mark.Add(new Line { Colour = colour, Width = width, IsOnGround = true });
        mark.Add(passing);
    }

    private static UiRect AddContent(SceneObject sign, float rise)
    {
        VehicleSigns.AddCanvas(sign, rise, keepsSize: true);
        var content = sign.Require<UiRect>().Add("Content").At(Align.Centre, 0, 0, 400, 100);
        content.Object.Add(new UiGroup { TakesPointer = false });
        return content;
    }

    private static Label AddText(UiRect content, string name, TextLook look, float height)
    {
        var text = content.AddLabel(name, "", look, Align.Centre);
        text.Rect.At(Align.Centre, 0, 0, 400, height);
        text.Object.Add(new Outline { Color = Edge, Distance = new Vector2(look.Size > 40 ? 3 : 2) });
        return text;
    }
}
