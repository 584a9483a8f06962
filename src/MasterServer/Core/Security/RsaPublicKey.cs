using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Ironvale.MasterServer.Core.Security;

/// <summary>A client's public key. It is sent as a JSON object with two arrays of bytes, most significant first.</summary>
internal sealed record RsaPublicKey(int[] Exponent, int[] Modulus)
{
    // The limits of a key's size in bytes. Any client may send a key, and large ones need much computing time.
    private const int LongestExponent = 4;
    private const int LongestModulus = 256;

    public static RsaPublicKey Of(RSA keys)
    {
        var parameters = keys.ExportParameters(includePrivateParameters: false);
        return new RsaPublicKey([.. parameters.Exponent!], [.. parameters.Modulus!]);
    }

    public static RsaPublicKey Parse(string json)
    {
        var key = JsonSerializer.Deserialize<RsaPublicKey>(json);
        return key is { Exponent.Length: > 0 and <= LongestExponent, Modulus.Length: > 0 and <= LongestModulus }
            ? key
            : throw new CryptographicException("A client's public key has no usable size.");
    }

    public string ToJson() => JsonSerializer.Serialize(this);

    public byte[] Encrypt(string text)
    {
        using var rsa = RSA.Create(new RSAParameters { Exponent = ToBytes(Exponent), Modulus = ToBytes(Modulus) });
        return rsa.Encrypt(Encoding.Unicode.GetBytes(text), RSAEncryptionPadding.Pkcs1);
    }

    private static byte[] ToBytes(int[] numbers) => [.. numbers.Select(number => checked((byte)number))];
}
