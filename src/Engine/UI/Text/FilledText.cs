using Ironvale.Engine.Localisation;

namespace Ironvale.Engine.UI;

/// <summary>
/// A text with its arguments. It is put together once for each language, since labels ask for it in every frame.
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
            }
            return text;
        }
    }
}
