namespace Ironvale.Engine.UI;

/// <summary>Shows text. Colour and size tags in it are read, and icons are characters of it.</summary>
public sealed class Label : Graphic
{
    private readonly TextLayout layout = new();
    private readonly TextLayout measured = new();
    private (string, TextStyle, Vector2) laidOut;
    private (string, TextStyle, Vector2) measuredFor;

    /// <summary>What it shows now. Setting it ends the following of a language.</summary>
    [NotAuthored]
    public string Text { get => Phrase.Text; set => Phrase = value; }

    public Phrase Phrase { get; set; } = "";

    public FontFace Face { get; set; } = FontFace.Regular;

    /// <summary>Height of an em in canvas units; a line is a fifth taller.</summary>
    public float Size { get; set; } = 16;

    public Align Align { get; set; } = Align.Left;

    /// <summary>Long lines go on in the next one.</summary>
    public bool Wrap { get; set; }

    /// <summary>What doesn't fit is left out and ends in "…"; otherwise it goes on beyond the rectangle.</summary>
    public bool Truncate { get; set; }

    /// <summary>Whether tags are read. Switch it off for what strangers wrote.</summary>
    public bool Tags { get; set; } = true;

    private TextStyle Style => new(Face, Size, Align, Wrap, Truncate, Tags);

    /// <summary>The room the text needs, when its lines may be that wide.</summary>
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

    /// <summary>The text as it stands in the rectangle now.</summary>
    internal TextLayout LaidOut()
    {
        var asked = (Text, Style, Rect.Size);
        if (asked != laidOut)
            layout.Build(Text, Style, Rect.Size);
        laidOut = asked;
        return layout;
    }
}
