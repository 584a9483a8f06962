using System.Security.Cryptography;
using System.Text.Json;

namespace Ironvale.Players;

/// <summary>
/// What this device keeps to stay signed in on a master server, also while it is away. To be used on the main thread only.
/// </summary>
/// <param name="Master">The master server's address. Another one never gets the token.</param>
/// <param name="Token">The proof that this is the device on which the player has signed in.</param>
/// <param name="User">The account that the device uses; null before its first save or sign-in.</param>
/// <param name="IsSignedIn">Whether the account's player is signed in. After signing out, the device keeps the account.</param>
internal sealed record DeviceSession(string Master, string Token, GamesUser? User, bool IsSignedIn)
{
    private const int TokenSize = 32;

    private static DeviceSession? current;

    static DeviceSession() => GameLoop.Resetting += static () => current = null;

    public static DeviceSession Current
    {
        get
        {
            current ??= Load();
            return current?.Master == MasterLink.Address
                ? current
                : current = new DeviceSession(
                    MasterLink.Address, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(TokenSize)), null, false);
        }
        set
        {
            if (value == current)
                return;
            current = value;
            // On a full disk the player signs in again at the next start.
            Guard.Call(Save);
        }
    }

    private static string FilePath => DataFolder.File("session.json");

    /// <summary>
    /// Takes over what the master server knows of this device. A player whom it has forgotten plays on, and signs in again at the
    /// next start.
    /// </summary>
    public static void Confirm(EnterRequest.Known known)
    {
        if (Current.IsSignedIn && !known.IsSignedIn)
            Log.Warning("The master server doesn't know this device any more. The player must sign in again.");
        // The player may have signed out since the device asked.
        Current = Current with { User = known.User, IsSignedIn = known.IsSignedIn && Current.IsSignedIn };
    }

    private static DeviceSession? Load()
    {
        try
        {
            if (!File.Exists(FilePath))
                return null;
            var text = File.ReadAllText(FilePath);
            var session = JsonSerializer.Deserialize<DeviceSession>(text)!;
            // In older files, a player who is signed in stands beside the account, which has no name there.
            return JsonSerializer.Deserialize<OlderSession>(text)!.Player is { } player
                ? session with { User = new GamesUser(session.User?.Id ?? player.Id, player.Name), IsSignedIn = true }
                : session;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FilePath} can't be used, so the player must sign in again: {e.Message}");
            return null;
        }
    }

    private static void Save()
    {
        DataFolder.Write(FilePath, JsonSerializer.Serialize(current));
        // Other users of this machine can't read the token.
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(FilePath, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    private sealed record OlderSession(GamesUser? Player);
}
