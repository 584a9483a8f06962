namespace Ironvale.Online;

/// <summary>Goes with "EVT.TRY_START": how the start of a game went.</summary>
/// <param name="success">Whether a match is about to load.</param>
/// <param name="matchmaker">How the match was found; empty for one on this device alone.</param>
/// <param name="errorMsg">For the player; empty on success.</param>
public readonly record struct ResultStartGame(bool success, string matchmaker, string errorMsg);
