namespace Ironvale.Engine.UI;

/// <summary>What a label says: a text as it stands, or one that follows the language, with all that is filled into it.</summary>
public readonly struct Phrase
{
    private readonly string? text;
    private readonly FilledText? filled;

    private Phrase(string? text, FilledText? filled)
    {
        this.text = text;
        this.filled = filled;
    }

    /// <summary>The text in the current language.</summary>
    public string Text => filled?.Text ?? text ?? "";

    /// <summary>Whether it says nothing in any language.</summary>
    public bool IsEmpty => filled is null && string.IsNullOrEmpty(text);

    /// <summary>The text of a key. Arguments fill its placeholders; a phrase among them follows the language too.</summary>
    public static Phrase Of(string key, params object?[] arguments) => new(null, new FilledText(key, isKey: true, arguments));

    /// <summary>Numbers without words, as the language writes them: "{0:n0} x", "{0:N2}/s".</summary>
    public static Phrase Format(string format, params object?[] arguments) =>
        new(null, new FilledText(format, isKey: false, arguments));

    public static implicit operator Phrase(string text) => new(text, null);

    public override string ToString() => Text;
}
