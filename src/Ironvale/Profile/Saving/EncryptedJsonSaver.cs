using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Encrypts the file with the players' data with a key that belongs to this installation, so that a copy can't be used on another
/// one. The file has a random initialisation vector of 16 bytes, then the JSON text, encrypted with AES-256 in CBC mode.
/// </summary>
public class EncryptedJsonSaver : JsonSaver
{
    private const int k_VectorSize = 16;
    private const int k_KeySize = 32;
    private const int k_Rounds = 1000;

    // A changed byte in the file turns sixteen characters into random bytes. They could be part of a name, and the text would still
    // be valid JSON, but with things missing. Random bytes are hardly ever valid UTF-8, so the file counts as damaged.
    private static readonly UTF8Encoding k_Strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    // A different salt would make existing files unreadable.
    private static readonly byte[] salt = Convert.FromHexString(
        "9C41E07B5DA2386FF1167C93B80E4AD52765C8BE0F9A31D4E27286AB5B40FD19");

    /// <summary>The id of this installation as ASCII.</summary>
    public static byte[] GetUniqueDeviceBytes() => Encoding.ASCII.GetBytes(KvSystemInfo.UniqueIdentifier);

    public static byte[] getkey() =>
        Rfc2898DeriveBytes.Pbkdf2(GetUniqueDeviceBytes(), salt, k_Rounds, HashAlgorithmName.SHA1, k_KeySize);

    protected sealed override TextWriter GetWriteStream(Stream file)
    {
        var vector = RandomNumberGenerator.GetBytes(k_VectorSize);
        file.Write(vector);
        using var aes = Aes.Create();
        return new StreamWriter(new CryptoStream(
            file, aes.CreateEncryptor(getkey(), vector), CryptoStreamMode.Write, leaveOpen: true));
    }

    protected sealed override TextReader GetReadStream(Stream file)
    {
        var vector = new byte[k_VectorSize];
        file.ReadExactly(vector);
        using var aes = Aes.Create();
        return new StreamReader(new CryptoStream(file, aes.CreateDecryptor(getkey(), vector), CryptoStreamMode.Read), k_Strict);
    }
}
