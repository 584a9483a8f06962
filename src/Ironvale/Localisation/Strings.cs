using System.Globalization;
using Ironvale.Engine.Localisation;

namespace Ironvale.Localisation;

/// <summary>
/// The texts that players read, in the current language. Ask for a text each time it is shown instead of keeping it, because the
/// player can change the language.
/// </summary>
public static partial class Strings
{
    public const string k_Geral_PlayerLeaveGame = "Geral.PlayerLeaveGame";
    public const string k_Geral_PlayerEnterGame = "Geral.PlayerEnterGame";

    /// <summary>The format of dates in the ledger, the list of all changes of a player's coins.</summary>
    public const string DateFormatXML = "yyyy-MM-dd HH:mm:ssZ";

    private static bool s_isInit;

    static Strings() => GameLoop.Resetting += static () =>
    {
        s_isInit = false;
        cultureInfo = CultureInfo.InvariantCulture;
    };

    /// <summary>The rules by which the current language writes numbers and dates.</summary>
    public static CultureInfo cultureInfo { get; private set; } = CultureInfo.InvariantCulture;

    /// <summary>
    /// Writes numbers and dates by the rules of the game's language from now on, also after the language changes.
    /// </summary>
    public static void Init()
    {
        cultureInfo = FindCulture(ConvCult(Texts.Current.Code));
        if (!s_isInit)
            Texts.Changed += Init;
        s_isInit = true;
    }

    /// <summary>The text of a key, or an empty text if there is none.</summary>
    public static string GetValue(string key) => Texts.Get(key);

    /// <summary>The text of a key, with its placeholders filled.</summary>
    public static string GetValue(string key, params object?[] arguments) => FormatWithCulture(GetValue(key), arguments);

    public static string FormatWithCulture(string format, params object?[] arguments) =>
        new TextFormat(cultureInfo).Fill(format, arguments);

    /// <summary>
    /// Adds a region to a language's code, such as "US" to "en", because numbers and dates are written by the region's rules.
    /// </summary>
    public static string ConvCult(string language) => language switch
    {
        "en" => "en-US",
        "pt" => "pt-BR",
        _ => language,
    };

    public static string GetUpgradeText(string upgrade) => GetValue("upgrade." + upgrade);

    /// <summary>A tip for the loading screen. The first one has the number 1.</summary>
    public static string GetTip(int number) => GetValue($"Geral.Tip{number}");

    /// <summary>The number of tips for the loading screen, whose texts are numbered without gaps.</summary>
    public static int CountTips()
    {
        var count = 0;
        while (GetTip(count + 1).Length > 0)
            count++;
        return count;
    }

    /// <summary>The name of a rank. The first rank has the number 1.</summary>
    public static string GetPatent(int rank) => GetValue($"Global.PantentName{rank:00}");

    private static CultureInfo FindCulture(string name)
    {
        try
        {
            return CultureInfo.GetCultureInfo(name, predefinedOnly: true);
        }
        catch (CultureNotFoundException)
        {
            return CultureInfo.InvariantCulture;
        }
    }
}
