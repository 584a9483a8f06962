namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>What a player enters who forgot his password.</summary>
public sealed record PasswordChangeData(string Email, string Code, string NewPassword);
