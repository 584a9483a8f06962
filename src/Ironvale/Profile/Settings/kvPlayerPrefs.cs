using System.Globalization;

namespace Ironvale.Profile;

/// <summary>
/// Facts that belong to the device and not to a player, so they outlive a lost profile. Any thread may change them.
/// </summary>
public static class kvPlayerPrefs
{
    /// <summary>Whether the online-games service has known the player before, so that the next start asks nothing.</summary>
    public static bool SilentLogin
    {
        get => Preferences.GetInt("SilentLogin") != 0;
        set => Preferences.SetInt("SilentLogin", value ? 1 : 0);
    }

    /// <summary>Whether the player is still to be asked for the first time to sign in.</summary>
    public static bool FirstLogin
    {
        get => Preferences.GetInt("FirstLogin", 1) != 0;
        set => Preferences.SetInt("FirstLogin", value ? 1 : 0);
    }

    /// <summary>Under which id somebody whom the online-games service knows plays here; empty for somebody new.</summary>
    public static string GetProfileOf(string gamesId) => Preferences.GetText($"Profile-{gamesId}");

    public static void SetProfileOf(string gamesId, string userId) => Preferences.SetText($"Profile-{gamesId}", userId);

    /// <summary>When the game was first started here.</summary>
    public static DateTime? DateInst
    {
        get => long.TryParse(Preferences.GetText("DateInst"), CultureInfo.InvariantCulture, out var date)
            ? DateTime.FromBinary(date)
            : null;
        set => Preferences.SetText("DateInst", value?.ToBinary().ToString(CultureInfo.InvariantCulture) ?? "");
    }

    /// <summary>The version of the last start; empty before the first.</summary>
    public static string Version { get => Preferences.GetText("Version"); set => Preferences.SetText("Version", value); }
}
