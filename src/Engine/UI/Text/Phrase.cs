namespace Ironvale.Engine.UI;

/// <summary>The text of a label. It is either fixed, or a text with arguments that changes with the language.</summary>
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

    /// <summary>Whether the text is empty in every language.</summary>
    public bool IsEmpty => filled is null && string.IsNullOrEmpty(text);

    /// <summary>
    /// The text that has this key in the current language, with its placeholders filled. Arguments that are phrases also change
    /// with the language.
    /// </summary>
    public static Phrase Of(string key, params object?[] arguments) => new(null, new FilledText(key, isKey: true, arguments));

    /// <summary>
    /// A format without words, whose numbers are written as usual in the language: "{0:n0} x", "{0:N2}/s".
    /// </summary>
    public static Phrase Format(string format, params object?[] arguments) =>
        new(null, new FilledText(format, isKey: false, arguments));

    public static implicit operator Phrase(string text) => new(text, null);

    public override string ToString() => Text;
}
