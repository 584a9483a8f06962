using System.Globalization;
using Ironvale.Engine.Localisation;

namespace Ironvale.Localisation;

/// <summary>The texts that players read, in their language: always the current one, so nobody needs to keep them.</summary>
public static partial class Strings
{
    public const string k_Geral_PlayerLeaveGame = "Geral.PlayerLeaveGame";
    public const string k_Geral_PlayerEnterGame = "Geral.PlayerEnterGame";

    /// <summary>How the coin ledger writes its dates.</summary>
    public const string DateFormatXML = "yyyy-MM-dd HH:mm:ssZ";

    private static bool s_isInit;

    static Strings() => GameLoop.Resetting += static () =>
    {
        s_isInit = false;
        cultureInfo = CultureInfo.InvariantCulture;
    };

    /// <summary>How numbers and dates are written in the current language.</summary>
    public static CultureInfo cultureInfo { get; private set; } = CultureInfo.InvariantCulture;

    /// <summary>Called when the first language is chosen; later changes are followed by themselves.</summary>
    public static void Init()
    {
        cultureInfo = FindCulture(ConvCult(Texts.Current.Code));
        if (!s_isInit)
            Texts.Changed += Init;
        s_isInit = true;
    }

    /// <summary>Empty for a key without a text.</summary>
    public static string GetValue(string key) => Texts.Get(key);

    /// <summary>The text with its placeholders filled.</summary>
    public static string GetValue(string key, params object?[] arguments) => FormatWithCulture(GetValue(key), arguments);

    public static string FormatWithCulture(string format, params object?[] arguments) =>
        new TextFormat(cultureInfo).Fill(format, arguments);

    /// <summary>The region whose habits a language without one follows here.</summary>
    public static string ConvCult(string language) => language switch
    {
        "en" => "en-US",
        "pt" => "pt-BR",
        _ => language,
    };

    public static string GetUpgradeText(string upgrade) => GetValue("upgrade." + upgrade);

    /// <summary>One of the tips shown while a scene loads, from 1 on.</summary>
    public static string GetTip(int number) => GetValue($"Geral.Tip{number}");

    /// <summary>The name of a rank, from 1 on.</summary>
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
