using Ironvale.Engine.Localisation;

namespace Ironvale.Engine.UI;

/// <summary>What a label says: a text as it stands, or the key of one that follows the language.</summary>
public readonly record struct Phrase
{
    private readonly string? text;
    private readonly bool isKey;

    private Phrase(string text, bool isKey) => (this.text, this.isKey) = (text, isKey);

    /// <summary>The text in the current language.</summary>
    public string Text => isKey ? Texts.Get(text!) : text ?? "";

    /// <summary>Whether it says nothing in any language.</summary>
    public bool IsEmpty => string.IsNullOrEmpty(text);

    public static Phrase Of(string key) => new(key, isKey: true);

    public static implicit operator Phrase(string text) => new(text, isKey: false);

    public override string ToString() => Text;
}
