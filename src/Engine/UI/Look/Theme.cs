namespace Ironvale.Engine.UI;

/// <summary>The font, size and colour of a text.</summary>
public readonly record struct TextLook(FontFace Face, float Size, Color Colour);

/// <summary>
/// The colours, fonts and styles that all screens share: dark steel, one warm accent colour, and the font Inter. Lengths are in
/// units of a canvas for 1280 x 720 pixels.
/// </summary>
public static class Theme
{
    public static readonly Color Accent = Color.FromRgb(0xFFB347);
    public static readonly Color Text = Color.FromRgb(0xF4F7FC);
    public static readonly Color SoftText = Color.FromRgb(0xB9C6DE);
    public static readonly Color FaintText = Color.FromRgb(0x9DAECB);
    public static readonly Color DarkText = Color.FromRgb(0x2A1A08);
    public static readonly Color Good = Color.FromRgb(0x7FD36B);
    public static readonly Color Bad = Color.FromRgb(0xF0624D);
    public static readonly Color Gem = Color.FromRgb(0x78D6FF);

    public static readonly TextLook Display = new(FontFace.Bold, 44, Text);
    public static readonly TextLook Title = new(FontFace.Bold, 28, Text);
    public static readonly TextLook Heading = new(FontFace.SemiBold, 20, Text);
    public static readonly TextLook Strong = new(FontFace.SemiBold, 16, Text);
    public static readonly TextLook Body = new(FontFace.Regular, 16, SoftText);
    public static readonly TextLook Note = new(FontFace.Regular, 13, FaintText);

    /// <summary>The distance between things that belong together.</summary>
    public const float SmallGap = 8;

    /// <summary>The distance between groups of things.</summary>
    public const float Gap = 16;

    /// <summary>The distance between the edge of a panel and its content.</summary>
    public const float Margin = 24;

    public const float SmallRadius = 8;
    public const float Radius = 12;
    public const float LargeRadius = 18;

    /// <summary>The background of a whole screen.</summary>
    public static readonly PanelStyle Backdrop = new(Color.FromRgb(0x2C3B55), Color.FromRgb(0x131824));

    public static readonly PanelStyle Card = new(
        Color.FromRgb(0x475A7D), Color.FromRgb(0x28324A), LargeRadius,
        Border: Color.White.WithAlpha(0.08f), BorderWidth: 1.5f, Shadow: Color.Black.WithAlpha(0.45f), ShadowSize: 26);

    /// <summary>A panel that stands out among others, such as the selected one.</summary>
    public static readonly PanelStyle ChosenCard = Card with
    {
        Border = Accent,
        BorderWidth = 2.5f,
        Shadow = Accent.WithAlpha(0.3f),
        ShadowSize = 34,
    };

    /// <summary>A recessed area in a panel, such as a list, a bar or an input field.</summary>
    public static readonly PanelStyle Well = new(
        Color.Black.WithAlpha(0.42f), Color.Black.WithAlpha(0.30f), Radius, Border: Color.Black.WithAlpha(0.25f), BorderWidth: 1);

    /// <summary>A slightly transparent background for texts and buttons over the battlefield or another scene.</summary>
    public static readonly PanelStyle Glass = new(
        Color.FromRgb(0x232E45).WithAlpha(0.78f), Color.FromRgb(0x141B2B).WithAlpha(0.84f), Radius,
        Border: Color.White.WithAlpha(0.1f), BorderWidth: 1, Shadow: Color.Black.WithAlpha(0.35f), ShadowSize: 14);

    /// <summary>A dark cover, such as for everything that can't be used while a dialog is open.</summary>
    public static readonly Color Dim = Color.FromRgb(0x0A0E17).WithAlpha(0.66f);

    public static readonly PanelStyle AccentButton = new(
        Color.FromRgb(0xFFC25A), Color.FromRgb(0xF0842B), Radius, Border: Color.FromRgb(0xFFDB96).WithAlpha(0.7f),
        BorderWidth: 1.5f, Shadow: Color.Black.WithAlpha(0.45f), ShadowSize: 14, Shine: 0.16f);

    public static readonly PanelStyle SteelButton = new(
        Color.FromRgb(0x5E7299), Color.FromRgb(0x3C4A69), Radius, Border: Color.White.WithAlpha(0.14f), BorderWidth: 1.5f,
        Shadow: Color.Black.WithAlpha(0.4f), ShadowSize: 12, Shine: 0.08f);

    /// <summary>A faint background for a row or button among others.</summary>
    public static readonly PanelStyle FlatButton = new(Color.White.WithAlpha(0.05f), SmallRadius);

    public static readonly PanelStyle AccentFill = new(Color.FromRgb(0xFFD070), Color.FromRgb(0xFF9A3C), 4);

    public static readonly PanelStyle Knob = new(
        Color.FromRgb(0xFFFFFF), Color.FromRgb(0xC9D3E6), 11, Shadow: Color.Black.WithAlpha(0.5f), ShadowSize: 8);

    /// <summary>The real time in seconds in which a widget changes to a new state.</summary>
    public const float StateSeconds = 0.1f;

    internal const float HoverLight = 0.14f;
    internal const float PressShade = 0.26f;
    internal const float DisabledOpacity = 0.4f;
    internal const float FocusGap = 4;
}
