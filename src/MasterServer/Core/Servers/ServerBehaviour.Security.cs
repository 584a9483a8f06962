namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// Handles the requests that every connection may make: for a key to encrypt passwords, for a permission level, and for
/// its own id.
/// </summary>
public partial class ServerBehaviour
{
    // The most bytes of an encryption key, which is sent as JSON, and of the key of an operator.
    private const int LongestKey = 2000;

    /// <summary>A connection that sends the key gets the permission level.</summary>
    public sealed record PermissionEntry(string Key, int PermissionLevel);

    /// <summary>Whether connections from this machine have all permissions without a key.</summary>
    public bool TrustsLocalPeers { get; set; }

    public virtual bool HasPermission(IPeer peer, int level) =>
        peer.GetExtension<PeerSecurityExtension>()?.PermissionLevel >= level
            || (TrustsLocalPeers && peer is PeerWsServerWisp { IsLocal: true });

    protected virtual void HandleAesKeyRequest(IIncommingMessage message)
    {
        var security = message.Peer.GetExtension<PeerSecurityExtension>()!;
        if (security.AesKeyEncrypted is { } known)
        {
            message.Respond(known, ResponseStatus.Success);
            return;
        }
        var key = Svm.Helper.CreateRandomString(8);
        message.Work(() => RsaPublicKey.Parse(message.AsString()).Encrypt(key), encrypted =>
        {
            // Another request of this client may have been handled meanwhile.
            if (security.AesKeyEncrypted is null)
            {
                security.AesKeyEncrypted = encrypted;
                security.AesKey = key;
            }
            message.Respond(security.AesKeyEncrypted, ResponseStatus.Success);
        });
    }

    protected virtual void HandlePermissionLevelRequest(IIncommingMessage message)
    {
        var security = message.Peer.GetExtension<PeerSecurityExtension>()!;
        var key = message.AsString();
        PermissionEntry? entry = null;
        foreach (var candidate in Permissions)
            entry = candidate.Key == key ? candidate : entry;
        security.PermissionLevel = entry?.PermissionLevel ?? security.PermissionLevel;
        if (entry is null && key.Length > 0)
            message.Respond("Invalid permission key", ResponseStatus.Unauthorized);
        else
            message.Respond(security.PermissionLevel, ResponseStatus.Success);
    }

    protected virtual void HandleGetPeerGuidRequest(IIncommingMessage message) =>
        message.Respond(message.Peer.GetExtension<PeerSecurityExtension>()!.UniqueGuid.ToByteArray(), ResponseStatus.Success);
}
