namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>What a player enters to set a new password after forgetting the old one.</summary>
public sealed record PasswordChangeData(string Email, string Code, string NewPassword);
