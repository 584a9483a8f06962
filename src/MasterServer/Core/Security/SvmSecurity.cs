using System.Security.Cryptography;
using System.Text;

namespace Ironvale.MasterServer.Core.Security;

/// <summary>
/// The client's side of secure logins. The master server creates a key for each connection and sends it encrypted, so that only
/// this client can read it.
/// </summary>
public sealed partial class SvmSecurity(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>The size of the RSA keys in bits.</summary>
    public const int RsaKeySize = 512;

    private readonly Dictionary<IClientSocket, EncryptionData> _encryptionData = [];

    public delegate void PermissionLevelCallback(int? level, string? error);

    public event Action? PermissionsLevelChanged;

    public int CurrentPermissionLevel { get; private set; }

    /// <summary>
    /// Requests the key with which passwords are encrypted on a connection. The callback gets null if this fails.
    /// </summary>
    public void GetAesKey(Action<string?> callback, IClientSocket connection)
    {
        var data = DataOf(connection);
        if (data.ClientAesKey is not null)
        {
            callback(data.ClientAesKey);
            return;
        }
        connection.SendMessage(SvmOpCodes.AesKeyRequest, RsaPublicKey.Of(data.ClientsCsp).ToJson(), (status, response) =>
        {
            // An earlier request may have been answered meanwhile.
            if (data.ClientAesKey is null && status == ResponseStatus.Success)
                data.ClientAesKey = Decrypt(response.AsBytes(), data.ClientsCsp);
            callback(data.ClientAesKey);
        });
    }

    public void RequestPermissionLevel(string key, PermissionLevelCallback callback) =>
        RequestPermissionLevel(key, callback, Connection);

    public void RequestPermissionLevel(string key, PermissionLevelCallback callback, IClientSocket connection) =>
        connection.SendMessage(SvmOpCodes.RequestPermissionLevel, key, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(null, response.AsString(Refusals.NoReason));
                return;
            }
            CurrentPermissionLevel = response.AsInt();
            PermissionsLevelChanged?.Invoke();
            callback(CurrentPermissionLevel, null);
        });

    /// <summary>
    /// Decrypts the key in a response. Returns null if it wasn't encrypted with the public part of <paramref name="keys"/>.
    /// </summary>
    private static string? Decrypt(byte[] answer, RSA keys)
    {
        try
        {
            return Encoding.Unicode.GetString(keys.Decrypt(answer, RSAEncryptionPadding.Pkcs1));
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    private EncryptionData DataOf(IClientSocket connection)
    {
        if (_encryptionData.TryGetValue(connection, out var known))
            return known;
        connection.Disconnected += ForgetLostConnections;
        return _encryptionData[connection] = new EncryptionData();
    }

    private void ForgetLostConnections()
    {
        foreach (var lost in _encryptionData.Keys.Where(connection => !connection.IsConnected).ToArray())
        {
            lost.Disconnected -= ForgetLostConnections;
            _encryptionData.Remove(lost, out var data);
            data?.ClientsCsp.Dispose();
        }
    }

    private sealed class EncryptionData
    {
        public string? ClientAesKey { get; set; }

        public RSA ClientsCsp { get; } = RSA.Create(RsaKeySize);
    }
}
