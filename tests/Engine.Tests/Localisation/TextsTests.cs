/*
 * Checks how texts are looked up, formatted and switched between languages, and how faulty
 * translations are refused. The constructor points the static content folder at a temporary one
 * with small English and Portuguese files, which a test may overwrite before it chooses a
 * language. Labels hold a Phrase and not a finished string, so they can be written anew when the
 * language changes.
 */
using System.Globalization;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;

namespace Ironvale.Engine.Tests.Localisation;

public class TextsTests : World
{
    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;
    /// <summary>
    /// Field initialisers run before the constructor's body, so this keeps the folder as it was
    /// before the constructor replaces it.
    /// </summary>
    private readonly string usual = ContentFile.Folder;

    public TextsTests()
    {
        ContentFile.Folder = folder;
        Write("languages.json", """[{ "code": "en", "name": "English" }, { "code": "pt", "name": "Português" }]""");
        Write("en.json", """{ "Coin": "{0:n0} {0:coin|coins}", "Yes": "Yes" }""");
        Write("pt.json", """{ "Coin": "{0:n0} {0:moeda|moedas}", "Yes": "Sim" }""");
    }

    public override void Dispose()
    {
        // The folder is put back before the temporary one is deleted, so the static setting never
        // names a missing folder.
        ContentFile.Folder = usual;
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Texts_follow_the_chosen_language_and_a_missing_key_is_empty()
    {
        var heard = new List<string>();
        Texts.Changed += () => heard.Add(Texts.Get("Yes"));
        Assert.Equal(("Yes", ""), (Texts.Get("Yes"), Texts.Get("No")));

        Texts.Choose(Texts.Find("pt")!);
        Texts.Choose(Texts.Find("pt")!);
        // The second choice of the same language raises no event. The listener reads the text
        // itself, so "Sim" also shows that the event comes after the switch.
        Assert.Equal(["Sim"], heard);
        Assert.Equal("12.480 moedas", Texts.Get("Coin", 12480));
    }

    [Fact]
    public void A_label_with_a_key_follows_the_language_until_it_is_told_something_else()
    {
        var label = Ui.MakeCanvas().AddLabel("answer", Phrase.Of("Yes"), Theme.Body);
        Texts.Choose(Texts.Find("pt")!);
        Assert.Equal("Sim", label.Text);
        // The new text equals a key on purpose: it must stay as it is and not be translated to
        // "Sim".
        label.Text = "Yes";
        Assert.Equal("Yes", label.Text);
    }

    [Fact]
    public void Numbers_and_the_words_beside_them_follow_the_language()
    {
        var price = Ui.MakeCanvas().AddLabel("price", Phrase.Of("Coin", 12480), Theme.Body);
        // A phrase within a phrase is looked up again too, so the word and the decimal sign change
        // together.
        var answer = price.Rect.AddLabel("answer", Phrase.Format("{0}: {1:n1} km", Phrase.Of("Yes"), 2.5f), Theme.Body);
        Assert.Equal(("12,480 coins", "Yes: 2.5 km"), (price.Text, answer.Text));

        Texts.Choose(Texts.Find("pt")!);
        Assert.Equal(("12.480 moedas", "Sim: 2,5 km"), (price.Text, answer.Text));
    }

    /// <summary>
    /// The first form goes with 1 and -1, whether given as a number or as text. 21 and words that
    /// aren't numbers take the second.
    /// </summary>
    [Theory]
    [InlineData(0, "0 coins")]
    [InlineData(1, "1 coin")]
    [InlineData(1f, "1 coin")]
    [InlineData("1", "1 coin")]
    [InlineData(-1, "-1 coin")]
    [InlineData(21, "21 coins")]
    [InlineData("many", "many coins")]
    public void A_word_has_its_own_form_beside_the_number_one(object number, string expected) =>
        Assert.Equal(expected, Texts.Get("Coin", number));

    [Theory]
    [InlineData("pt-BR", "pt")]
    [InlineData("ja-JP", null)]
    public void The_device_language_counts_only_when_there_are_texts_in_it(string device, string? expected)
    {
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(device);
        Assert.Equal(expected, Texts.OfDevice?.Code);
        // The culture belongs to the thread and would otherwise carry over to other tests.
        CultureInfo.CurrentUICulture = before;
    }

    [Fact]
    public void A_long_text_comes_from_the_language_s_own_file()
    {
        Write("Long/en/Licence.json", """["First line", "", "Last line"]""");
        // The entries are lines joined by line breaks, so the empty one becomes a blank line.
        Assert.Equal("First line\n\nLast line", Texts.GetLong("Licence"));
    }

    /// <summary>
    /// The faults are, in order: missing keys, an extra key, a missing placeholder, a value that
    /// isn't a string and a stray brace.
    /// </summary>
    [Theory]
    [InlineData("{}", "\"Coin\", \"Yes\"")]
    [InlineData("""{ "Coin": "{0} moedas", "Yes": "Sim", "Nao": "Não" }""", "\"Nao\"")]
    [InlineData("""{ "Coin": "moedas", "Yes": "Sim" }""", "\"Coin\"")]
    [InlineData("""{ "Coin": "{0} moedas", "Yes": 1 }""", "Yes")]
    [InlineData("""{ "Coin": "{0} moedas}", "Yes": "Sim" }""", "\"Coin\"")]
    public void A_translation_that_differs_from_the_default_language_is_refused_by_name(string translation, string entry)
    {
        Write("pt.json", translation);
        var fault = Assert.Throws<ContentException>(() => Texts.Choose(Texts.Find("pt")!));
        Assert.StartsWith("Content/Texts/pt.json", fault.Message);
        Assert.Contains(entry, fault.Message);
        // A refused translation leaves the former language in use.
        Assert.Equal("Yes", Texts.Get("Yes"));
    }

    private void Write(string name, string text)
    {
        var path = Path.Combine(folder, "Texts", name);
        // The name may contain folders, as in "Long/en/Licence.json", so they are created first.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
