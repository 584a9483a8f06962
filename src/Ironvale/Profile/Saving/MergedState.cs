namespace Ironvale.Profile.Saving;

/// <summary>What a profile has last been merged with on the master server.</summary>
/// <param name="User">The id of the account.</param>
/// <param name="State">The number of the account's state then; 0 if it isn't known.</param>
public readonly record struct MergedState(string User, long State);
