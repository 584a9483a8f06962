using System.Globalization;

namespace Ironvale.Profile;

/// <summary>
/// Facts that belong to the device and not to a player, so they stay when a profile is lost. Any thread may change them.
/// </summary>
public static class kvPlayerPrefs
{
    /// <summary>
    /// Whether the player has signed in to the online-games service, which isn't the game's own server, and not signed out since.
    /// Then the next start signs in again.
    /// </summary>
    public static bool SilentLogin
    {
        get => Preferences.GetInt("SilentLogin") != 0;
        set => Preferences.SetInt("SilentLogin", value ? 1 : 0);
    }

    /// <summary>
    /// Whether no player has signed in on this device or was asked to. While this is true, each start of the game tries to sign in.
    /// </summary>
    public static bool FirstLogin
    {
        get => Preferences.GetInt("FirstLogin", 1) != 0;
        set => Preferences.SetInt("FirstLogin", value ? 1 : 0);
    }

    /// <summary>The local time when the game was first started on this device.</summary>
    public static DateTime? DateInst
    {
        get => long.TryParse(Preferences.GetText("DateInst"), CultureInfo.InvariantCulture, out var date)
            ? DateTime.FromBinary(date)
            : null;
        set => Preferences.SetText("DateInst", value?.ToBinary().ToString(CultureInfo.InvariantCulture) ?? "");
    }

    /// <summary>Whether a player on this device has had time to read an advice.</summary>
    /// <param name="advice">The name of the advice's text.</param>
    public static bool HasRead(string advice) => Preferences.GetInt($"Read-{advice}") != 0;

    public static void NoteRead(string advice) => Preferences.SetInt($"Read-{advice}", 1);

    /// <summary>The id of the mode that the player chose last for a battle; empty before the first choice.</summary>
    public static string Mode { get => Preferences.GetText("Mode"); set => Preferences.SetText("Mode", value); }

    /// <summary>The version of the game at its last start; empty before the first one.</summary>
    public static string Version { get => Preferences.GetText("Version"); set => Preferences.SetText("Version", value); }
}
