namespace Ironvale.Players;

/// <summary>What the players' service knows of a device while it is connected.</summary>
internal sealed class Visitor
{
    /// <summary>The device's id; empty until it has presented itself.</summary>
    public string Device { get; set; } = "";

    /// <summary>The network address; empty for this machine.</summary>
    public string Address { get; init; } = "";

    /// <summary>Whether the visitor comes from this machine. All do if the master server is behind a proxy.</summary>
    public bool IsLocal => Address.Length == 0;

    /// <summary>The player who is signed in on the device.</summary>
    public GamesUser? Player { get; set; }

    /// <summary>The account whose profile the device uses; anonymous until the player signs in.</summary>
    public CloudUser? User { get; set; }

    /// <summary>The player. Throws if none is signed in.</summary>
    public GamesUser SignedIn => Player ?? throw new CloudException(CloudError.PermissionDenied, "No player is signed in.");
}
