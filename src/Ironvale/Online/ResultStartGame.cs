namespace Ironvale.Online;

/// <summary>The content of the event "EVT.TRY_START": the result of starting a game.</summary>
/// <param name="success">Whether a match starts.</param>
/// <param name="matchmaker">The name of the matchmaker that found the match; empty for a game on this device alone.</param>
/// <param name="errorMsg">The error message for the player; empty on success.</param>
public readonly record struct ResultStartGame(bool success, string matchmaker, string errorMsg);
