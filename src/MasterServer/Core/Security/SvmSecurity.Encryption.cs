using System.Security.Cryptography;
using System.Text;

namespace Ironvale.MasterServer.Core.Security;

/// <summary>
/// Encryption with the key of a connection, and hashes for stored passwords. Used by clients and the master server.
/// </summary>
public sealed partial class SvmSecurity
{
    public const int SALT_BYTE_SIZE = 24;
    public const int HASH_BYTE_SIZE = 24;
    public const int PBKDF2_ITERATIONS = 1000;
    public const int ITERATION_INDEX = 0;
    public const int SALT_INDEX = 1;
    public const int PBKDF2_INDEX = 2;
    private const int IvLength = 16;

    /// <summary>The salt of the encryption. It must be the same for the master server and all its clients.</summary>
    public static string Salt { get; set; } = "Ironvale-salt1";

    /// <summary>
    /// Encrypts data. The result consists of the length of the initialisation vector (little-endian), the vector, and the
    /// encrypted part, which contains the length of the data (big-endian) and the data.
    /// </summary>
    public static byte[] EncryptAES(byte[] data, string key) =>
        Encrypt([.. EndianBitConverter.Big.GetBytes(data.Length), .. data], key);

    /// <summary>Decrypts data. Throws if it is malformed or was encrypted with another key.</summary>
    public static byte[] DecryptAES(byte[] payload, string key)
    {
        var plain = Decrypt(payload, key);
        var length = plain.Length < 4 ? -1 : EndianBitConverter.Big.ToInt32(plain, 0);
        return length >= 0 && length <= plain.Length - 4
            ? plain[4..(4 + length)]
            : throw new CryptographicException("The decrypted data has no sensible length.");
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public static string EncryptStringAES(string text, string key) => Convert.ToBase64String(Encrypt(text.ToBytes(), key));

    /// <remarks>A fixed name that nothing uses.</remarks>
    public static string DecryptStringAES(string text, string key) =>
        Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(text), key));

    /// <summary>
    /// Hashes a password with a new random salt. The result contains the iterations, the salt and the hash, separated by
    /// colons.
    /// </summary>
    public static string CreateHash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SALT_BYTE_SIZE);
        var hash = Derive(password, salt, PBKDF2_ITERATIONS, HASH_BYTE_SIZE);
        return $"{PBKDF2_ITERATIONS}:{Convert.ToBase64String(salt)}:{Convert.ToBase64String(hash)}";
    }

    /// <summary>
    /// Whether a password belongs to a hash. Throws if the text isn't a result of <see cref="CreateHash"/>.
    /// </summary>
    public static bool ValidatePassword(string password, string correctHash)
    {
        var parts = correctHash.Split(':');
        var expected = Convert.FromBase64String(parts[PBKDF2_INDEX]);
        var hash = Derive(
            password, Convert.FromBase64String(parts[SALT_INDEX]), int.Parse(parts[ITERATION_INDEX]), HASH_BYTE_SIZE);
        return CryptographicOperations.FixedTimeEquals(expected, hash);
    }

    /// <summary>The SHA-256 hash of the text followed by the salt.</summary>
    public static byte[] Hash(string text, byte[] salt) => Hash(text.ToBytes(), salt);

    public static byte[] Hash(byte[] value, byte[] salt) => SHA256.HashData([.. value, .. salt]);

    private static byte[] Encrypt(byte[] plain, string key)
    {
        using var aes = Aes.Create();
        aes.Key = Derive(key, Encoding.ASCII.GetBytes(Salt), PBKDF2_ITERATIONS, 32);
        var iv = RandomNumberGenerator.GetBytes(IvLength);
        return [.. EndianBitConverter.Little.GetBytes(IvLength), .. iv, .. aes.EncryptCbc(plain, iv)];
    }

    private static byte[] Decrypt(byte[] payload, string key)
    {
        if (payload.Length < 4)
            throw new CryptographicException("Stream did not contain properly formatted byte array");
        if (EndianBitConverter.Little.ToInt32(payload, 0) != IvLength || payload.Length < 4 + IvLength)
            throw new CryptographicException("Did not read byte array properly");
        using var aes = Aes.Create();
        aes.Key = Derive(key, Encoding.ASCII.GetBytes(Salt), PBKDF2_ITERATIONS, 32);
        return aes.DecryptCbc(payload.AsSpan(4 + IvLength), payload.AsSpan(4, IvLength));
    }

    private static byte[] Derive(string text, byte[] salt, int iterations, int length) =>
        Rfc2898DeriveBytes.Pbkdf2(text, salt, iterations, HashAlgorithmName.SHA1, length);
}
