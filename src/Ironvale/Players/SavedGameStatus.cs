namespace Ironvale.Players;

/// <summary>
/// The result of a request for saved games. The numbers are those of the online-games service, which isn't the game's own server.
/// </summary>
public enum SavedGameStatus
{
    Success = 1,
    TimeOut = -1,
    InternalError = -2,
    AuthenticationError = -3,
    BadInput = -4,
}
