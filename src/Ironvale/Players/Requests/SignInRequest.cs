using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Players;

/// <summary>
/// Signs a player in on a device, which stays signed in until the player signs out there. A new player's account is the one that
/// the device has used without a name.
/// </summary>
/// <param name="Name">The player's name. Its capital letters don't matter.</param>
/// <param name="Password">The password; not used by a service on the device itself.</param>
/// <param name="IsNew">Whether to create the account.</param>
internal sealed record SignInRequest(string Name, string Password, bool IsNew) : PlayersRequest<SignInRequest.Outcome>
{
    public override Outcome Answer(PlayersService service, Visitor visitor)
    {
        var (result, player) = IsNew ? Create(service, visitor) : Check(service, visitor);
        if (player is not null)
        {
            visitor.User = player;
            visitor.IsSignedIn = true;
        }
        return new Outcome(result, player);
    }

    private (SignInResult, GamesUser?) Check(PlayersService service, Visitor visitor)
    {
        var key = PlayerNames.KeyOf(Name);
        if (service.File.Do(connection => Accounts.Find(connection, Name), isReading: true) is not { } known || known.Key != key)
            return (SignInResult.UnknownName, null);
        if (service.Rules is { } rules)
        {
            if (!rules.Guesses.Begin(key, visitor))
                return (SignInResult.TooManyTries, null);
            if (Password.Length > Passwords.Longest || !Passwords.IsRight(Password, known.Password))
                return (SignInResult.WrongPassword, null);
            rules.Guesses.Forgive(key, visitor);
        }
        return (SignInResult.Success, service.File.Do(connection =>
        {
            Accounts.Enter(connection, visitor.Device, known.User.Id, isSignedIn: true);
            return known.User;
        }));
    }

    private (SignInResult, GamesUser?) Create(PlayersService service, Visitor visitor)
    {
        var name = Name;
        var password = "";
        if (service.Rules is not null)
        {
            if (PlayerNames.Tidy(Name) is not { } tidy)
                return (SignInResult.NameNotAllowed, null);
            name = tidy;
            if (Password.Length is < Passwords.Shortest or > Passwords.Longest)
                return (SignInResult.PasswordTooShort, null);
            // The answer may have been lost after the player had created the account. With the right password it is the player's.
            var (result, owner) = Check(service, visitor);
            if (result != SignInResult.UnknownName)
                return (owner is null ? SignInResult.NameTaken : SignInResult.Success, owner);
            if (service.File.Do(connection => Accounts.Find(connection, name), isReading: true) is not null)
                return (SignInResult.NameTaken, null);
            if (visitor.User is not { Name: "" } && !service.Rules.MayCreateAccount(service.File, visitor))
                return (SignInResult.TooManyTries, null);
            password = Passwords.Conceal(Password);
        }
        var player = service.File.Do(connection =>
        {
            // Another device may have taken the name meanwhile. On a master server, names that look the same are one name.
            if (Accounts.Find(connection, name) is { } other && (service.Rules is not null || other.Key == PlayerNames.KeyOf(name)))
                return null;
            var id = visitor.User is { Name: "" } own && Accounts.OfDevice(connection, visitor.Device)?.User == own
                ? own.Id
                : Accounts.Add(connection, service.Rules is null ? IdOf(name) : Guid.NewGuid().ToString("N")).Id;
            Accounts.Enter(connection, visitor.Device, id, isSignedIn: true);
            return Accounts.GiveName(connection, id, name, password);
        });
        return player is null ? (SignInResult.NameTaken, null) : (SignInResult.Success, player);
    }

    /// <summary>
    /// The id of an account that only this device knows. Profiles that were made without a master server have it.
    /// </summary>
    private static string IdOf(string name) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)))[..20];

    protected override string? Complaint(Outcome answer) => answer.Result is SignInResult.WrongPassword or SignInResult.TooManyTries
        ? $"tried to sign in as {PlayerNames.Tidy(Name) ?? "somebody with an older name"}: {answer.Result}"
        : null;

    public sealed record Outcome(SignInResult Result, GamesUser? Player);
}
