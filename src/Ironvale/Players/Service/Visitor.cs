namespace Ironvale.Players;

/// <summary>What the players' service knows of a device while it is connected.</summary>
internal sealed class Visitor
{
    /// <summary>The device's id; empty until it has presented itself.</summary>
    public string Device { get; set; } = "";

    /// <summary>The network address; empty for this machine.</summary>
    public string Address { get; init; } = "";

    /// <summary>Whether the visitor comes from this machine.</summary>
    public bool IsLocal => Address.Length == 0;

    /// <summary>The account that the device uses; null before its first save or sign-in.</summary>
    public GamesUser? User { get; set; }

    /// <summary>Whether the account's player is signed in. After signing out, the device keeps the account.</summary>
    public bool IsSignedIn { get; set; }

    /// <summary>The player who is signed in on the device.</summary>
    public GamesUser? Player => IsSignedIn ? User : null;

    /// <summary>The player. Throws if none is signed in.</summary>
    public GamesUser SignedIn => Player ?? throw new CloudException(CloudError.PermissionDenied, "No player is signed in.");
}
