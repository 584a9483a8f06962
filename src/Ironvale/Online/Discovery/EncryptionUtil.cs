using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Online.Discovery;

/// <summary>Encrypts texts with AES. The result begins with the random initialisation vector of 16 bytes.</summary>
public static class EncryptionUtil
{
    private const int k_VectorLength = 16;

    public static byte[] Encrypt(string plainText, byte[] key)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        using var aes = Aes.Create();
        aes.Key = key;
        return [.. aes.IV, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), aes.IV)];
    }

    /// <summary>
    /// Decrypts a text. With a wrong key, it throws a <see cref="CryptographicException"/> or, rarely, returns nonsense.
    /// </summary>
    public static string Decrypt(byte[] cipherText, byte[] key)
    {
        if (cipherText is not { Length: > 0 })
            throw new ArgumentException("There is nothing to decipher.", nameof(cipherText));
        if (cipherText.Length <= k_VectorLength)
            throw new CryptographicException("The text is too short.");
        using var aes = Aes.Create();
        aes.Key = key;
        return Encoding.UTF8.GetString(aes.DecryptCbc(cipherText.AsSpan(k_VectorLength), cipherText.AsSpan(0, k_VectorLength)));
    }
}
