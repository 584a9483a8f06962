using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Players;

/// <summary>
/// Compresses and encrypts the texts that a device and the master server send each other. Both make a key pair for each
/// connection and send only the public key, so that who listens can't read the passwords and profiles.
/// </summary>
internal sealed class SecretLine(byte[] key)
{
    private const int NonceLength = 12;
    private const int TagLength = 16;

    private readonly AesGcm m_cipher = new(key, TagLength);

    public static ECDiffieHellman MakeKeys() => ECDiffieHellman.Create(ECCurve.NamedCurves.nistP256);

    /// <summary>Throws a <see cref="CryptographicException"/> if the other side's public key is invalid.</summary>
    public static SecretLine Agree(ECDiffieHellman mine, byte[] theirs)
    {
        using var other = ECDiffieHellman.Create();
        other.ImportSubjectPublicKeyInfo(theirs, out _);
        return new SecretLine(mine.DeriveKeyFromHash(other.PublicKey, HashAlgorithmName.SHA256));
    }

    public byte[] Close(string text)
    {
        using var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            packer.Write(Encoding.UTF8.GetBytes(text));
        var closed = new byte[NonceLength + TagLength + packed.Length];
        var nonce = closed.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        lock (m_cipher)
        {
            m_cipher.Encrypt(
                nonce, packed.GetBuffer().AsSpan(0, (int)packed.Length), closed.AsSpan(NonceLength + TagLength),
                closed.AsSpan(NonceLength, TagLength));
        }
        return closed;
    }

    public string Open(byte[] closed) => new StreamReader(Unpack(closed)).ReadToEnd();

    /// <summary>
    /// Returns the text, which is unpacked while it is read: a short message can become very long. Throws a
    /// <see cref="CryptographicException"/> if the bytes were changed on the way.
    /// </summary>
    public Stream Unpack(byte[] closed)
    {
        if (closed.Length < NonceLength + TagLength)
            throw new CryptographicException("The encrypted text is too short.");
        var packed = new byte[closed.Length - NonceLength - TagLength];
        lock (m_cipher)
        {
            m_cipher.Decrypt(
                closed.AsSpan(0, NonceLength), closed.AsSpan(NonceLength + TagLength), closed.AsSpan(NonceLength, TagLength),
                packed);
        }
        return new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
    }
}
