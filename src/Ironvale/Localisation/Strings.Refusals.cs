using Ironvale.MasterServer.Core;

namespace Ironvale.Localisation;

public static partial class Strings
{
    // The host of a game on the local network can write any text as the reason of a refusal, and it must not change the screen.
    private const int k_longestReason = 300;

    /// <summary>
    /// Translates an error of the master server and says what the player can do about it. Unknown errors are returned without
    /// markup if they aren't too long.
    /// </summary>
    public static string ForPlayer(string error) => Refusals.ReasonOf(error) switch
    {
        Refusals.NotConnected or Refusals.ConnectionClosed or Refusals.NoAccounts or Refusals.NoAnswer
            or Refusals.NoAccessInTime => GetValue("Global.NoServer"),
        Refusals.FailedStart or Refusals.LobbyNotStarted => GetValue("Online.NotStarted"),
        Refusals.Busy => GetValue("Online.NoServer"),
        Refusals.TooManyOfOneAddress => GetValue("Online.TooMany"),
        Refusals.LobbyFull or Refusals.RoomFull => GetValue("Online.Full"),
        Refusals.NoLobby or Refusals.NoLobbyInfo or Refusals.LobbyOver or Refusals.NoRoom or Refusals.NoGame =>
            GetValue("Online.Over"),
        "" or Refusals.NoReason or Refusals.NoCause or { Length: > k_longestReason } => GetValue("Online.Failed"),
        var reason => reason == ConnectionFailure ? GetValue("Global.NoServer") : WithoutMarkup(reason),
    };
}
