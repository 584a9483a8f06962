using System.Security.Cryptography;

namespace Ironvale.Players;

/// <summary>
/// Hashes passwords for the players' file. Each hash takes some hundredths of a second, so that guessing takes long.
/// </summary>
internal static class Passwords
{
    /// <summary>The shortest new password. Older accounts may have a shorter one, which stays valid.</summary>
    public const int Shortest = 8;
    public const int Longest = 200;

    private const int Rounds = 100_000;
    private const int SaltSize = 16;

    public static string Conceal(string password) => Conceal(password, RandomNumberGenerator.GetBytes(SaltSize));

    public static bool IsRight(string password, string concealed) => CryptographicOperations.FixedTimeEquals(
        Convert.FromHexString(Conceal(password, Convert.FromHexString(concealed)[..SaltSize])), Convert.FromHexString(concealed));

    private static string Conceal(string password, byte[] salt) =>
        Convert.ToHexString([.. salt, .. Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32)]);
}
