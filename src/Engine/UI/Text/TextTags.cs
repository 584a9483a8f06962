using System.Globalization;

namespace Ironvale.Engine.UI;

/// <summary>
/// Interprets the tags <c>&lt;color=#RRGGBB&gt;</c> and <c>&lt;size=20&gt;</c> and their closing tags. They can be
/// nested. Everything else is shown as text.
/// </summary>
internal sealed class TextTags
{
    private readonly List<Color> colours = [];
    private readonly List<float> sizes = [];

    /// <summary>The colour of the innermost tag, or null if there is none.</summary>
    public Color? Colour => colours.Count > 0 ? colours[^1] : null;

    public float? Size => sizes.Count > 0 ? sizes[^1] : null;

    public void Clear()
    {
        colours.Clear();
        sizes.Clear();
    }

    /// <summary>Applies a tag at the start of the text and returns its length, or 0 if there is none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0 || text[0] != '<')
            return 0;
        return Apply(text[1..end]) ? end + 1 : 0;
    }

    private bool Apply(ReadOnlySpan<char> tag)
    {
        switch (tag)
        {
            case "/color":
                return Close(colours);
            case "/size":
                return Close(sizes);
        }
        if (tag.StartsWith("color=") && Color.TryParse(tag[6..].Trim('"').ToString(), out var colour))
        {
            colours.Add(colour);
            return true;
        }
        if (tag.StartsWith("size=")
            && float.TryParse(tag[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && size is > 0 and < 1000)
        {
            sizes.Add(size);
            return true;
        }
        return false;
    }

    // A closing tag without an opening one has no effect, and isn't shown as text either.
    private static bool Close<T>(List<T> open)
    {
        if (open.Count > 0)
            open.RemoveAt(open.Count - 1);
        return true;
    }
}
