/*
 * Registers accounts and lets logged-in players prove that they own their e-mail address.
 * Registration decrypts the request, checks name and address with FindFault, hashes the password
 * and only then inserts the account; it doesn't log the player in. Confirmation takes two
 * requests: the first saves a random code under the account's address and mails it, the second
 * compares the player's entry with the saved code. Both rely on FindRegisteredAccount, which
 * answers the request itself when it returns null.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Creates accounts and confirms their e-mail addresses.</summary>
public partial class AuthModule
{
    /// <summary>
    /// FindFault passes the name in lower case, so an override can't judge its case here.
    /// </summary>
    protected virtual bool IsUsernameValid(string username) => username.Length > 0 && !username.Contains(' ');

    protected virtual bool ValidateEmail(string email) => email.Contains('@') && email.Contains('.');

    protected virtual void HandleRegister(IIncommingMessage message)
    {
        ReadEncrypted(message, data => Register(message, data));
    }

    private void Register(IIncommingMessage message, Dictionary<string, string> data)
    {
        // A connection without a login or with a guest's login may register; one that is logged in
        // to a registered account may not.
        if (!data.TryGetValue("username", out var username)
            || !data.TryGetValue("password", out var password)
            || !data.TryGetValue("email", out var email)
            || message.Peer.GetExtension<IUserExtension>() is { AccountData.IsGuest: false })
        {
            message.Respond("Invalid registration request", ResponseStatus.Error);
            return;
        }
        // The address is cleaned before it is checked and stored, because the password reset
        // cleans addresses in the same way before it looks them up.
        email = Clean(email);
        if (FindFault(username, email) is { } fault)
        {
            message.Respond(fault, ResponseStatus.Error);
            return;
        }
        var account = Database.CreateAccountObject();
        account.Username = username;
        account.Email = email;
        // Only the hash reaches the account. The insertion has to wait for it, so it happens in
        // the second callback.
        message.Work(() => SvmSecurity.CreateHash(password), hash =>
        {
            account.Password = hash;
            Insert(message, account);
        });
    }

    private void Insert(IIncommingMessage message, IAccountData account)
    {
        // The database reports a name or address that is already taken by throwing, so the
        // exception is turned into a refusal. The return keeps the success response from following
        // it.
        try
        {
            Database.InsertNewAccount(account, static () => { });
            TriggerRegisteredEvent(message.Peer, account);
        }
        catch (Exception e)
        {
            Logger.Error(e);
            message.Respond("Username or E-mail is already registered", ResponseStatus.Error);
            return;
        }
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleRequestEmailConfirmCode(IIncommingMessage message)
    {
        // The error response has already been sent, so a second one must not follow.
        if (FindRegisteredAccount(message) is not { } account)
            return;
        var code = Svm.Helper.CreateRandomString(6);
        Database.SaveEmailConfirmationCode(account.Email, code, static () => { });
        if (SendMail(account.Email, "E-mail confirmation", ActivationForm, code))
            message.Respond(ResponseStatus.Success);
        else
            message.Respond("Couldn't send a confirmation code to your e-mail. Please contact support", ResponseStatus.Default);
    }

    protected virtual void HandleEmailConfirmation(IIncommingMessage message)
    {
        if (FindRegisteredAccount(message) is not { } account)
            return;
        // A repeated confirmation counts as success and leaves the account untouched.
        if (account.IsEmailConfirmed)
        {
            message.Respond("Your email is already confirmed", ResponseStatus.Success);
            return;
        }
        var code = message.AsString();
        Database.GetEmailConfirmationCode(account.Email, expected =>
        {
            // A database may return an empty text if there is no code.
            if (code.Length == 0 || code != expected)
            {
                message.Respond("Invalid activation code", ResponseStatus.Error);
                return;
            }
            // This is the account object of the logged-in user, so the session sees the change at
            // once; UpdateAccount then stores it.
            account.IsEmailConfirmed = true;
            Database.UpdateAccount(account, static () => { });
            message.Respond(ResponseStatus.Success);
            TriggerEmailConfirmed(account);
        });
    }

    /// <summary>
    /// Returns the text for the first rule that is broken, or null if the name and address are
    /// acceptable.
    /// </summary>
    private string? FindFault(string username, string email)
    {
        var name = username.ToLowerInvariant();
        if (!IsUsernameValid(name))
            return "Invalid Username";
        // The first list must match the whole name, the second any part of it. With "admin" among
        // the forbidden words, "MyAdmin1" is refused, because "myadmin1" contains it.
        if (Config.ForbiddenUsernames.Contains(name) || Config.ForbiddenWordsInUsernames.Any(name.Contains))
            return "Forbidden word used in username";
        // Both limits are allowed lengths: with the default values, names of 3 to 12 characters
        // pass.
        if (username.Length < Config.UsernameMinChars || username.Length > Config.UsernameMaxChars)
            return "Invalid usernanme length";
        return ValidateEmail(email) ? null : "Invalid Email";
    }

    /// <summary>
    /// The account of the sender. If the sender isn't logged in or is a guest, responds with an error and returns null.
    /// </summary>
    private static IAccountData? FindRegisteredAccount(IIncommingMessage message)
    {
        if (message.Peer.GetExtension<IUserExtension>() is not { } user)
            message.Respond("Invalid session", ResponseStatus.Unauthorized);
        else if (user.AccountData.IsGuest)
            message.Respond("Guests cannot confirm e-mails", ResponseStatus.Unauthorized);
        else
            return user.AccountData;
        return null;
    }

    /// <summary>
    /// Also used for password resets. Returns false if the mailer doesn't accept the e-mail, but
    /// throws if there is no mailer at all, since that is a faulty setup and not a failed delivery.
    /// </summary>
    private bool SendMail(string to, string subject, string form, string code)
    {
        if (!Mailer.IsAlive())
            throw new InvalidOperationException($"The master has no {nameof(Accounts.Mailer)} to write to players.");
        // The form goes through string.Format, so literal braces in it, such as those of CSS, must
        // be doubled.
        return Mailer.SendMail(to, subject, string.Format(form, code));
    }
}
