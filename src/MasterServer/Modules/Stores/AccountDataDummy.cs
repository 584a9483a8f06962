namespace Ironvale.MasterServer.Modules.Stores;

/// <summary>An account that exists only in memory. Its event is never raised, because changes needn't be saved.</summary>
public sealed class AccountDataDummy : IAccountData
{
    public event Action<IAccountData>? OnChange
    {
        add { }
        remove { }
    }

    public string Username { get; set; } = "";

    public string Password { get; set; } = "";

    public string Email { get; set; } = "";

    public string Token { get; set; } = "";

    public bool IsAdmin { get; set; }

    public bool IsGuest { get; set; }

    public bool IsEmailConfirmed { get; set; }

    public Dictionary<string, string> Properties { get; set; } = [];

    public void MarkAsDirty()
    {
    }
}
