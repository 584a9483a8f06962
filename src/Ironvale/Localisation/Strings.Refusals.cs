namespace Ironvale.Localisation;

// The master server sends its errors as fixed English texts.
public static partial class Strings
{
    /// <summary>
    /// Translates an error of the master server and says what the player can do about it. Unknown errors are returned as they
    /// are.
    /// </summary>
    public static string ForPlayer(string error) => error switch
    {
        "Not connected" or "not connected" or "Not connected to server" or "Time out" or "Timed out" =>
            GetValue("Global.NoServer"),
        "Failed to start a game server" or "Failed to start server" => GetValue("Online.NotStarted"),
        "Servers are busy" => GetValue("Online.NoServer"),
        "Too many games from one address" => GetValue("Online.TooMany"),
        "Lobby is full" or "Room is already full" => GetValue("Online.Full"),
        "Lobby was not found" or "Lobby not found" or "Lobby is destroyed" or "Room does not exist" or "Game is not running" =>
            GetValue("Online.Over"),
        "" or "Unknown error" or "Unknown Error" => GetValue("Online.Failed"),
        _ when error.StartsWith("Failed to create lobby: ") || error.StartsWith("Failed to join the lobby: ") =>
            ForPlayer(error[(error.IndexOf(':') + 2)..]),
        _ => error == ConnectionFailure ? GetValue("Global.NoServer") : error,
    };
}
