namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The account of a player or guest. Each kind of database has its own class for it.</summary>
public interface IAccountData
{
    event Action<IAccountData>? OnChange;

    string Username { get; set; }

    /// <summary>The hash of the password.</summary>
    string Password { get; set; }

    string Email { get; set; }

    string Token { get; set; }

    bool IsAdmin { get; set; }

    bool IsGuest { get; set; }

    bool IsEmailConfirmed { get; set; }

    Dictionary<string, string> Properties { get; set; }

    void MarkAsDirty();
}
