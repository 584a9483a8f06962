namespace Ironvale.Profile.Cloud;

/// <summary>What a player proves an account with.</summary>
/// <param name="Provider">Who vouches for the player.</param>
/// <param name="Subject">The player, as the provider knows him.</param>
/// <param name="Secret">A password, if that is what it takes.</param>
public sealed record CloudCredential(string Provider, string Subject, string Secret = "")
{
    /// <summary>By a text that the online-games service gave out.</summary>
    public static CloudCredential OfGamesService(string authCode) => new("games", authCode);

    public static CloudCredential OfEmail(string address, string password) =>
        new("password", address.ToLowerInvariant(), password);

    internal bool IsByPassword => Secret.Length > 0;

    public override string ToString() => $"{Provider} account";
}
