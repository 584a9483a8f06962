namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>An account record. It belongs to the store that made it.</summary>
public interface IAccountData
{
    event Action<IAccountData>? OnChange;

    string Username { get; set; }

    /// <summary>The hash, never the password itself.</summary>
    string Password { get; set; }

    string Email { get; set; }

    string Token { get; set; }

    bool IsAdmin { get; set; }

    bool IsGuest { get; set; }

    bool IsEmailConfirmed { get; set; }

    Dictionary<string, string> Properties { get; set; }

    void MarkAsDirty();
}
