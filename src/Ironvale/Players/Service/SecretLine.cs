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

    /// <summary>Throws if the bytes were changed on the way, or if the text has more than the given number of bytes.</summary>
    public string Open(byte[] closed, int longest = int.MaxValue)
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
        using var unpacker = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var text = new MemoryStream();
        var part = new byte[16 * 1024];
        for (int count; (count = unpacker.Read(part)) > 0;)
        {
            text.Write(part, 0, count);
            if (text.Length > longest)
                throw new InvalidDataException($"The text has more than {longest} bytes.");
        }
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }
}
