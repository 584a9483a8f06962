using Ironvale.Engine.Localisation;

namespace Ironvale.Engine.UI;

/// <summary>
/// A text with its arguments. The result is kept until the language changes, because labels read it in every frame.
/// </summary>
internal sealed class FilledText(string format, bool isKey, object?[] arguments)
{
    private Language? language;
    private string text = "";

    public string Text
    {
        get
        {
            if (!ReferenceEquals(language, Texts.Current))
            {
                language = Texts.Current;
                text = isKey ? Texts.Get(format, arguments) : Texts.Format.Fill(format, arguments);
                // Otherwise nobody would notice a misspelled key, because the label just stays empty.
                if (isKey && Texts.Get(format).Length == 0)
                    Log.Error($"There is no text \"{format}\" in Content/Texts.");
            }
            return text;
        }
    }
}
