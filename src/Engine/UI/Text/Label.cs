namespace Ironvale.Engine.UI;

/// <summary>Shows a text, which may contain icons and tags for colour and size.</summary>
public sealed class Label : Graphic
{
    private readonly TextLayout layout = new();
    private readonly TextLayout measured = new();
    private (string, TextStyle, Vector2) laidOut;
    private (string, TextStyle, Vector2) measuredFor;

    /// <summary>The text that is shown now. Setting it replaces a <see cref="Phrase"/> that follows the language.</summary>
    public string Text { get => Phrase.Text; set => Phrase = value; }

    public Phrase Phrase { get; set; } = "";

    public FontFace Face { get; set; } = FontFace.Regular;

    /// <summary>The font size in canvas units. The height of a line is 1.2 times this size.</summary>
    public float Size { get; set; } = 16;

    public Align Align { get; set; } = Align.Left;

    /// <summary>Whether lines that are too long are wrapped.</summary>
    public bool Wrap { get; set; }

    /// <summary>
    /// Whether text that doesn't fit is cut off and ends with "…". If false, it extends beyond the rectangle.
    /// </summary>
    public bool Truncate { get; set; }

    /// <summary>Whether tags are interpreted. Must be false for text that other players have written.</summary>
    public bool Tags { get; set; } = true;

    private TextStyle Style => new(Face, Size, Align, Wrap, Truncate, Tags);

    /// <summary>The size that the text needs if its lines may have the given width.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity)
    {
        var asked = (Text, Style with
        {
            Truncate = false,
        }, new Vector2(Wrap ? width : float.PositiveInfinity, float.PositiveInfinity));
        if (asked != measuredFor)
            measured.Build(asked.Text, asked.Item2, asked.Item3);
        measuredFor = asked;
        return measured.Size;
    }

    internal override void Draw(DrawList list)
    {
        var area = Rect.Area;
        var text = LaidOut();
        var top = area.MaxY - (area.Height - text.Size.Y) * Align.Share(1);
        list.Text(text, new Vector2(area.X, top), Color);
    }

    /// <summary>The text's layout in the present rectangle.</summary>
    internal TextLayout LaidOut()
    {
        var asked = (Text, Style, Rect.Size);
        if (asked != laidOut)
            layout.Build(Text, Style, Rect.Size);
        laidOut = asked;
        return layout;
    }
}
