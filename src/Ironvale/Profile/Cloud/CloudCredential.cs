namespace Ironvale.Profile.Cloud;

/// <summary>The proof with which a player signs in to an account.</summary>
/// <param name="Provider">The service that confirms the player's identity.</param>
/// <param name="Subject">The player's e-mail address, or the code from the online-games service.</param>
/// <param name="Secret">The password; empty if the provider needs none.</param>
public sealed record CloudCredential(string Provider, string Subject, string Secret = "")
{
    private const string k_Password = "password";

    /// <summary>
    /// Makes a credential from the code that the online-games service, which isn't the game's own server, gave the player.
    /// </summary>
    public static CloudCredential OfGamesService(string authCode) => new("games", authCode);

    public static CloudCredential OfEmail(string address, string password) =>
        new(k_Password, address.ToLowerInvariant(), password);

    internal bool IsByPassword => Provider == k_Password;

    public override string ToString() => $"{Provider} account";
}
