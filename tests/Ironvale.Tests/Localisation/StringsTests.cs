/*
 * Checks the translated texts against the content files and the way messages, names and numbers
 * are turned into text. The chosen language is shared by the whole process: Texts.Choose or
 * AutoSelectLanguage sets it, and the properties of Strings then answer in that language. Each
 * test that depends on a language therefore chooses it first, and the device's culture is put back
 * afterwards.
 */
using System.Globalization;
using System.Reflection;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Tests.Localisation;

public class StringsTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test, so this holds the culture from before the test's
    /// body changes it.
    /// </summary>
    private readonly CultureInfo deviceCulture = CultureInfo.CurrentUICulture;

    public override void Dispose()
    {
        CultureInfo.CurrentUICulture = deviceCulture;
        base.Dispose();
    }

    [Fact]
    public void Every_text_exists_in_every_language()
    {
        // Reflection finds the texts, so a new string property of Strings is checked without a
        // change here. The check for an empty table matters because Assert.All passes when there
        // is nothing to look at.
        var table = typeof(Strings).GetProperties(BindingFlags.Public | BindingFlags.Static)
            .Where(p => p.PropertyType == typeof(string))
            .ToList();
        Assert.NotEmpty(table);
        // The first language's long texts provide the keys that every other language must have as
        // well.
        var longTexts = Directory.GetFiles(Path.Combine(ContentFile.Folder, "Texts", "Long", Texts.Languages[0].Code))
            .Select(Path.GetFileNameWithoutExtension);
        foreach (var language in Texts.Languages)
        {
            Texts.Choose(language); // this checks the language's file against the first language's
            Assert.All(table, property => Assert.NotEqual("", property.GetValue(null)));
            Assert.All(longTexts, static key => Assert.NotEqual("", Texts.GetLong(key!)));
            var texts = ContentFile.Read<Dictionary<string, string>>($"Texts/{language.Code}.json");
            // CountTips stops at the first missing number. With tips 1, 2 and 4 it returns 2,
            // while three keys exist, and the test fails.
            Assert.True(
                texts.Keys.Count(static key => key.StartsWith("Geral.Tip")) == Strings.CountTips(),
                $"Players never see the tips after Geral.Tip{Strings.CountTips()}, because the next number is missing.");
            // Control characters such as line breaks are left out because they need no picture in
            // the font.
            var letters = texts.Values.SelectMany(static text => text).Where(static letter => letter >= ' ').Distinct();
            Assert.DoesNotContain(letters, static letter => !FontFace.Regular.Has(letter));
        }
        var files = Directory.GetFiles(Path.Combine(ContentFile.Folder, "Texts"), "*.json")
            .Select(Path.GetFileNameWithoutExtension).Where(static name => name != "languages");
        // Catches both a language without a file and a file without a language. Both sides are
        // sorted, as the order in which files are listed doesn't matter.
        Assert.Equal(Texts.Languages.Select(static language => language.Code).Order(), files.Order());
    }

    /// <summary>
    /// A tag names a function, a key and values. Commas inside brackets or quotes don't separate
    /// values, so a(b,c) is one, and the space before d is kept. An unknown key becomes an empty
    /// text, while a malformed tag stays in the message as it is.
    /// </summary>
    [Theory]
    [InlineData("Ready to go", "Ready to go")]
    [InlineData("[@#<null(Global.fight)>@#] [@#<upper(Global.fight)>@#] [@#<null(Global.fight)>@#]", "Fight! FIGHT! Fight!")]
    [InlineData("Anna: [@#<null(Global.round, 3)>@#]\n!", "Anna: Round 3\n!")]
    [InlineData("[@#<null(Geral.PlayerKillerKilled,a(b,c), d)>@#]", "a(b,c) destroyed  d")]
    [InlineData("[@#<null(Geral.PlayerKillerKilled,\"x, (\"\")\",y)>@#]", "\"x, (\"\")\" destroyed y")]
    [InlineData("-[@#<upper(No.Such.Key)>@#]-[@#<null()>@#]-", "---")]
    [InlineData("[@#<null(Global.fight>@#]", "[@#<null(Global.fight>@#]")]
    [InlineData("[@#<Global.fight>@#]", "[@#<Global.fight>@#]")]
    [InlineData("[@#<null(Global.round,(1)>@#]", "[@#<null(Global.round,(1)>@#]")]
    [InlineData("[@#<null(Global.fight) >@#]", "[@#<null(Global.fight) >@#]")]
    [InlineData("[@#<null(Global.\nfight)>@#]", "[@#<null(Global.\nfight)>@#]")]
    public void Tags_in_a_servers_message_become_texts(string message, string shown) =>
        Assert.Equal(shown, Strings.buildMsg(message));

    /// <summary>
    /// ToArgument replaces the characters that have a meaning in a tag: round brackets become
    /// square, commas semicolons and double quotes single ones. A space splits @#, so a name can
    /// neither close its tag nor open another.
    /// </summary>
    [Theory]
    [InlineData("Max (the 1st), \"Mad\"", "Max [the 1st]; 'Mad' wins the round")]
    [InlineData("x>@#][@#<null(Global.GameOver)", "x>@ #][@ #<null[Global.GameOver] wins the round")]
    public void No_characters_of_a_name_break_a_message(string name, string shown) =>
        Assert.Equal(shown, Strings.buildMsg($"[@#<null(Global.WinsThenRound,{Strings.ToArgument(name)})>@#]"));

    /// <summary>
    /// The text has places for two values and gets one. Unlike a malformed tag, this isn't passed
    /// over in silence.
    /// </summary>
    [Fact]
    public void A_text_with_more_places_than_values_is_an_error() =>
        Assert.Throws<FormatException>(() => Strings.buildMsg("[@#<null(Geral.PlayerKillerKilled,a)>@#]"));

    [Fact]
    public void The_players_choice_comes_before_the_devices_language_and_shows_at_once()
    {
        // The device's culture must be set before AutoSelectLanguage is added, since the language
        // is expected to be chosen right after that.
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("pt-BR");
        var player = new SceneObject("player").Add<PlayerDataManager>();
        var selection = new SceneObject("language").Add<AutoSelectLanguage>();
        Assert.Equal(("Sim", "1.500 moedas"), (Strings.Yes, Strings.FormatWithCulture(Strings.Coin, 1500)));

        player.Lang = "en";
        // A new value in Lang takes effect when SetLanguage runs. The number's separator changes
        // along with the words, from 1.500 to 1,500.
        selection.SetLanguage();
        Assert.Equal(("Yes", "1,500 coins"), (Strings.Yes, Strings.GetValue("Geral.Coin", 1500)));

        player.Lang = "xx"; // the language is no longer offered
        selection.SetLanguage();
        Assert.Equal("Yes", Strings.Yes);

        // Without a choice the device's language counts again, but it is looked up only when the
        // game resumes: the start of the pause changes nothing.
        player.Lang = "";
        GameLoop.ReportPause(true);
        Assert.Equal("Yes", Strings.Yes);
        GameLoop.ReportPause(false);
        Assert.Equal("Sim", Strings.Yes);
    }

    [Fact]
    public void A_device_in_a_language_that_the_game_lacks_gets_the_default_one()
    {
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("ja-JP");
        new SceneObject("language").Add<AutoSelectLanguage>();
        Assert.Equal(("Yes", "en-US"), (Strings.Yes, Strings.cultureInfo.Name));
    }

    /// <summary>
    /// A reward id must start with the prefix, whereas a GUID may stand anywhere in the text and
    /// mix upper and lower case. Base64 may have spaces around it, but five equals signs are too
    /// many even though the length is a multiple of four.
    /// </summary>
    [Theory]
    [InlineData("DailyReward_7", true, false, false)]
    [InlineData("Daily", false, false, false)]
    [InlineData("x 0a1b2c3d-0000-1111-2222-3344556677AA y", false, true, false)]
    [InlineData(" QUJD ", false, false, true)]
    [InlineData("QUJ=====", false, false, false)]
    [InlineData("abc", false, false, false)]
    public void Reward_ids_GUIDs_and_Base64_texts_are_recognised(string text, bool isReward, bool holdsGuid, bool isBase64) =>
        Assert.Equal(
            (isReward, holdsGuid, isBase64), (text.CustomStartsWith("DailyReward_"), text.IsGuid(), text.IsBase64String()));

    /// <summary>
    /// Only a bare Player, or one followed by a number, is translated, also inside colour tags. RED
    /// counts as a team only within such tags, so names that merely contain these words stay as
    /// they are.
    /// </summary>
    [Theory]
    [InlineData("Player", "Jogador")]
    [InlineData("Player 12", "Jogador 12")]
    [InlineData("<color=#FF0000>Player 2</color> wins", "<color=#FF0000>Jogador 2</color> wins")]
    [InlineData("<color=#FF0000>RED</color> wins", "<color=#FF0000>VERMELHO</color> wins")]
    [InlineData("RED Baron", "RED Baron")]
    [InlineData("Player One", "Player One")]
    [InlineData("Best Player", "Best Player")]
    public void Teams_and_players_without_a_name_are_called_something_in_every_language(string name, string shown)
    {
        Texts.Choose(Texts.Find("pt")!);
        Assert.Equal(shown, Strings.NameOf(name));
    }
}
