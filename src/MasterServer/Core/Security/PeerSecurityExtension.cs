namespace Ironvale.MasterServer.Core.Security;

/// <summary>The security data of a connection.</summary>
public sealed class PeerSecurityExtension
{
    public int PermissionLevel { get; set; }

    /// <summary>The key that encrypts this connection's passwords. Null until the client has requested it.</summary>
    public string? AesKey { get; set; }

    /// <summary>The key as it was sent, encrypted with the client's public key.</summary>
    public byte[]? AesKeyEncrypted { get; set; }

    /// <summary>
    /// The number of errors that the client has caused, including those that weren't logged because there were too many.
    /// </summary>
    internal int Complaints { get; set; }

    /// <summary>
    /// How many times the client has claimed to be a game server that was started for a request, but gave a wrong code or an
    /// unknown request.
    /// </summary>
    internal int WrongCodes { get; set; }

    public Guid UniqueGuid { get; } = Guid.NewGuid();
}
