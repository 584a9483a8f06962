namespace Ironvale.MasterServer.Core;

/// <summary>
/// The refusals that clients recognise by their texts, for example to translate them. Clients and servers of different versions
/// talk to each other, so the texts never change, not even where two of them say the same.
/// </summary>
public static class Refusals
{
    /// <summary>No spawner can start a game server now.</summary>
    public const string Busy = "Servers are busy";

    /// <summary>The players' game server has failed to start.</summary>
    public const string FailedStart = "Failed to start a game server";

    /// <summary>The status text of a lobby whose game server has failed to start, and of one that opens again after a match.</summary>
    public const string LobbyNotStarted = "Failed to start server";

    /// <summary>The players' address already has the largest allowed number of game servers.</summary>
    public const string TooManyOfOneAddress = "Too many games from one address";

    /// <summary>A player who wants to join a lobby is in one.</summary>
    public const string InLobby = "You're already in a lobby";

    /// <summary>A player who wants to open a lobby is in one.</summary>
    public const string InLobbyBefore = "You are already in a lobby";

    public const string LobbyFull = "Lobby is full";
    public const string RoomFull = "Room is already full";

    /// <summary>There is no lobby for a player's request.</summary>
    public const string NoLobby = "Lobby was not found";

    /// <summary>There is no lobby to tell about.</summary>
    public const string NoLobbyInfo = "Lobby not found";

    public const string LobbyOver = "Lobby is destroyed";
    public const string NoRoom = "Room does not exist";
    public const string NoGame = "Game is not running";

    /// <summary>A message is longer than its kind may be.</summary>
    public const string TooLong = "The message is too long";

    public const string NotConnected = "Not connected";

    /// <summary>The answer that a connection gives itself while it is closed.</summary>
    public const string ConnectionClosed = "not connected";

    /// <summary>There is no connection to log in or to ask about accounts.</summary>
    public const string NoAccounts = "Not connected to server";

    /// <summary>The answer that a connection gives itself when the other side is silent.</summary>
    public const string NoAnswer = "Time out";

    /// <summary>The game server's program hasn't given access to its room in time.</summary>
    public const string NoAccessInTime = "Timed out";

    /// <summary>Stands for a refusal without a text. Other requests use <see cref="NoCause"/> for the same.</summary>
    public const string NoReason = "Unknown error";

    public const string NoCause = "Unknown Error";

    /// <summary>Stands before the reason why a player couldn't open a lobby.</summary>
    public const string CreationPrefix = "Failed to create lobby: ";

    /// <summary>Stands before the reason why a player couldn't join the lobby that was just opened.</summary>
    public const string JoiningPrefix = "Failed to join the lobby: ";

    /// <summary>Returns the reason without a text that stands before it.</summary>
    public static string ReasonOf(string refusal) =>
        refusal.StartsWith(CreationPrefix, StringComparison.Ordinal) ? refusal[CreationPrefix.Length..]
        : refusal.StartsWith(JoiningPrefix, StringComparison.Ordinal) ? refusal[JoiningPrefix.Length..]
        : refusal;

    /// <summary>Whether a player was refused who is in a lobby already.</summary>
    public static bool IsInLobby(string? refusal) => ReasonOf(refusal ?? "") is InLobby or InLobbyBefore;
}
