/*
 * Tests the encryption and password hashing of SvmSecurity, both by round trips and by the exact
 * layout of their output. The layout matters because stored hashes and messages between client and
 * server depend on it. One test therefore decrypts with the platform's AES, and others feed in
 * damaged or shortened data.
 */
using System.Security.Cryptography;

namespace Ironvale.MasterServer.Tests.Accounts;

public class SecurityTests
{
    [Fact]
    public void Encrypted_data_comes_back_with_its_key_alone()
    {
        var once = SvmSecurity.EncryptAES([1, 2, 3], "key");
        // Each call uses a new vector, so equal input must not give equal output.
        Assert.NotEqual(once, SvmSecurity.EncryptAES([1, 2, 3], "key"));
        Assert.Equal([1, 2, 3], SvmSecurity.DecryptAES(once, "key"));
        Assert.ThrowsAny<CryptographicException>(() => SvmSecurity.DecryptAES(once, "kez"));
        Assert.Equal("é", SvmSecurity.DecryptStringAES(SvmSecurity.EncryptStringAES("é", "key"), "key"));
    }

    [Fact]
    public void The_payload_is_the_vector_behind_its_little_endian_length_and_one_block()
    {
        var payload = SvmSecurity.EncryptAES([], "key");
        Assert.Equal([16, 0, 0, 0], payload[..4]);
        // 4 bytes of length, 16 of vector and one block of 16 make 36. Empty input still fills a
        // block, because its plain text is four bytes long before padding.
        Assert.Equal(36, payload.Length);

        // Decrypts the payload without SvmSecurity's own method.
        using var aes = Aes.Create();
        aes.Key = Rfc2898DeriveBytes.Pbkdf2("key"u8.ToArray(), SvmSecurity.Salt.ToBytes(), 1000, HashAlgorithmName.SHA1, 32);
        Assert.Equal([0, 0, 0, 0], aes.DecryptCbc(payload.AsSpan(20), payload.AsSpan(4, 16)));
    }

    /// <summary>
    /// The cases are too few bytes for a length, a length of 16 with one byte behind it, and a
    /// length that would be 16 in big-endian order but reads as 268,435,456.
    /// </summary>
    [Theory]
    [InlineData("000000", "Stream did not contain properly formatted byte array")]
    [InlineData("10000000AA", "Did not read byte array properly")]
    [InlineData("0000001000000000000000000000000000000000", "Did not read byte array properly")]
    public void A_damaged_payload_is_refused(string payload, string error) =>
        Assert.Equal(
            error,
            Assert.Throws<CryptographicException>(() => SvmSecurity.DecryptAES(Convert.FromHexString(payload), "key")).Message);

    [Fact]
    public void A_password_matches_its_hash_and_nothing_else()
    {
        var hash = SvmSecurity.CreateHash("secret");
        // "1000", two colons and two Base64 texts of 32 characters make 4 + 2 + 64 = 70.
        Assert.Equal(70, hash.Length);
        Assert.StartsWith("1000:", hash);
        Assert.True(SvmSecurity.ValidatePassword("secret", hash));
        Assert.False(SvmSecurity.ValidatePassword("secreT", hash));
        var parts = hash.Split(':');
        // Cuts the last byte off the hash, to show that a matching beginning isn't enough.
        var shorter = Convert.ToBase64String(Convert.FromBase64String(parts[2])[..23]);
        Assert.False(SvmSecurity.ValidatePassword("secret", $"{parts[0]}:{parts[1]}:{shorter}"));
    }
}
