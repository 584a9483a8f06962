namespace Ironvale.MasterServer.Core.Security;

/// <summary>What a server knows about the trust it has in one connection.</summary>
public sealed class PeerSecurityExtension
{
    public int PermissionLevel { get; set; }

    /// <summary>The key of this connection's credentials; null until the client asked for it.</summary>
    public string? AesKey { get; set; }

    /// <summary>The same as it was sent, readable by the client alone.</summary>
    public byte[]? AesKeyEncrypted { get; set; }

    /// <summary>How often the log told of its faults.</summary>
    internal int Complaints { get; set; }

    /// <summary>How often it showed a code that it doesn't have.</summary>
    internal int WrongCodes { get; set; }

    public Guid UniqueGuid { get; } = Guid.NewGuid();
}
