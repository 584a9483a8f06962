using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>Signs a player in on a device, which stays signed in until the player signs out there.</summary>
/// <param name="Name">The player's name. Its capital letters don't matter.</param>
/// <param name="Password">The password; not used by a service on the device itself.</param>
/// <param name="IsNew">Whether to create the account.</param>
internal sealed record SignInRequest(string Name, string Password, bool IsNew) : PlayersRequest<SignInRequest.Outcome>
{
    public override Outcome Answer(PlayersService service, Visitor visitor)
    {
        var key = PlayerNames.KeyOf(Name);
        var (result, player) = IsNew ? Create(service, visitor, key) : Check(service, visitor, key);
        if (player is null)
            return new Outcome(result, null);
        service.File.Do(connection => connection.Run(
            "INSERT OR REPLACE INTO sessions VALUES ($1, $2, $3)", visitor.Device, player.Id, Clock.UtcNow.Ticks));
        visitor.Player = player;
        return new Outcome(result, player);
    }

    // Accounts from before there was a master server have this id too, so that the devices on which they were used find their
    // profiles again.
    internal static string IdOf(string name) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)))[..20];

    private (SignInResult, GamesUser?) Check(PlayersService service, Visitor visitor, string key)
    {
        if (service.File.Do(connection => Find(connection, key), isReading: true) is not { } known)
            return (SignInResult.UnknownName, null);
        if (service.Rules is { } rules)
        {
            if (!rules.Guesses.Begin(key, visitor))
                return (SignInResult.TooManyTries, null);
            if (Password.Length > Passwords.Longest || !Passwords.IsRight(Password, known.Password))
                return (SignInResult.WrongPassword, null);
            rules.Guesses.Forgive(key, visitor);
        }
        return (SignInResult.Success, new GamesUser(known.Id, known.Name));
    }

    private (SignInResult, GamesUser?) Create(PlayersService service, Visitor visitor, string key)
    {
        var name = Name;
        var password = "";
        if (service.Rules is { } rules)
        {
            if (PlayerNames.Tidy(Name) is not { } tidy)
                return (SignInResult.NameNotAllowed, null);
            name = tidy;
            if (Password.Length is < Passwords.Shortest or > Passwords.Longest)
                return (SignInResult.PasswordTooShort, null);
            // The answer may have been lost after the player had created the account. With the right password it is the player's.
            var (result, owner) = Check(service, visitor, key);
            if (result != SignInResult.UnknownName)
                return (owner is null ? SignInResult.NameTaken : SignInResult.Success, owner);
            if (!rules.MayCreateAccount(visitor))
                return (SignInResult.TooManyTries, null);
            password = Passwords.Conceal(Password);
        }
        var player = new GamesUser(IdOf(name), name);
        // Another device may have taken the name meanwhile.
        var isCreated = service.File.Do(connection => connection.Run(
            "INSERT OR IGNORE INTO players VALUES ($1, $2, $3, $4)", player.Id, name, key, password)) > 0;
        return isCreated ? (SignInResult.Success, player) : (SignInResult.NameTaken, null);
    }

    private static Account? Find(SqliteConnection connection, string key) => connection.FindAll(
        static row => new Account(row.GetString(0), row.GetString(1), row.GetString(2)),
        "SELECT id, name, password FROM players WHERE key = $1",
        key).FirstOrDefault();

    protected override string? Complaint(Outcome answer) => answer.Result is SignInResult.WrongPassword or SignInResult.TooManyTries
        ? $"tried to sign in as {PlayerNames.Tidy(Name) ?? "somebody with an older name"}: {answer.Result}"
        : null;

    public sealed record Outcome(SignInResult Result, GamesUser? Player);

    private sealed record Account(string Id, string Name, string Password);
}
