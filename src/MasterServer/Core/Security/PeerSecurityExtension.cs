namespace Ironvale.MasterServer.Core.Security;

public sealed class PeerSecurityExtension
{
    public int PermissionLevel { get; set; }

    /// <summary>The key that encrypts this connection's passwords. Null until the client has requested it.</summary>
    public string? AesKey { get; set; }

    /// <summary>The key as it was sent, encrypted with the client's public key.</summary>
    public byte[]? AesKeyEncrypted { get; set; }

    /// <summary>The number of errors of this connection.</summary>
    internal int Complaints { get; set; }

    /// <summary>How often the client has tried to register as a started process with a wrong code.</summary>
    internal int WrongCodes { get; set; }

    public Guid UniqueGuid { get; } = Guid.NewGuid();
}
