/*
 * Turns an encrypted login request into a user attached to the connection. The decrypted key-value
 * data decides between guest, token and password login, and each successful way ends in
 * FinishLogIn. That method attaches the user to the peer, enters it in LoggedInUsers and
 * subscribes LogOut to the peer's disconnection, which takes the entry out again. Database lookups
 * and the password check report through callbacks, so the state of the connection is checked both
 * before and after them.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Logs players in, as guests, with a token, or with a username and password.</summary>
public partial class AuthModule
{
    protected virtual void HandleLogIn(IIncommingMessage message)
    {
        if (message.Peer.HasExtension<IUserExtension>())
        {
            message.Respond("Already logged in", ResponseStatus.Unauthorized);
            return;
        }
        ReadEncrypted(message, data => LogIn(message, data));
    }

    private void LogIn(IIncommingMessage message, Dictionary<string, string> data)
    {
        // Remove both tests for the key and takes it out, so that only the player's own entries
        // remain to become the guest's properties. If guest login is disabled, the key is ignored
        // and the token or password is tried.
        if (EnableGuestLogin && data.Remove("guest"))
            LogInGuest(message, data);
        else if (data.TryGetValue("token", out var token))
            LogInWithToken(message, token);
        else if (data.TryGetValue("username", out var username) && data.TryGetValue("password", out var password))
            LogInWithPassword(message, username, password);
        else
            message.Respond("Invalid request", ResponseStatus.Unauthorized);
    }

    private void LogInGuest(IIncommingMessage message, Dictionary<string, string> properties)
    {
        // The account object is only filled here and not inserted into the database. Each pass of
        // the loop uses up a number: if NextGuestId is 7 and "Guest-7" is taken, the guest becomes
        // "Guest-8" and NextGuestId ends at 9.
        var account = Database.CreateAccountObject();
        // A registered player may be logged in with the same name.
        do
            account.Username = GenerateGuestUsername();
        while (GetLoggedInUser(account.Username) is not null);
        account.IsGuest = true;
        account.IsAdmin = false;
        account.Properties = properties;
        FinishLogIn(message, account);
    }

    private void LogInWithToken(IIncommingMessage message, string token)
    {
        // An empty token would match all accounts that have none.
        if (token.Length == 0)
        {
            message.Respond("Invalid Credentials", ResponseStatus.Unauthorized);
            return;
        }
        Database.GetAccountByToken(token, account =>
        {
            if (account is null)
                message.Respond("Invalid Credentials", ResponseStatus.Unauthorized);
            else
                FinishLogIn(message, account);
        });
    }

    private void LogInWithPassword(IIncommingMessage message, string username, string password) =>
        Database.GetAccount(username, account =>
        {
            // Refuses an unknown name, because null differs from the username, and also a name in
            // another case: the lookup finds "Bob" for "bob", but this comparison is exact.
            if (account?.Username != username)
            {
                message.Respond("Invalid Credentials", ResponseStatus.Unauthorized);
                return;
            }
            message.Work(() => SvmSecurity.ValidatePassword(password, account.Password), isRight =>
            {
                if (isRight)
                    FinishLogIn(message, account);
                else
                    message.Respond("Invalid Credentials", ResponseStatus.Unauthorized);
            });
        });

    private void FinishLogIn(IIncommingMessage message, IAccountData account)
    {
        // Reading the account may have taken some time. Meanwhile the player may have disconnected, or logged in with
        // another request.
        if (!message.Peer.IsConnected)
            return;
        if (message.Peer.HasExtension<IUserExtension>())
        {
            message.Respond("Already logged in", ResponseStatus.Unauthorized);
            return;
        }
        // Names are compared without case. A registered player's older connection is closed, while
        // a guest keeps the name; in both cases this request is refused, so the client has to log
        // in again.
        if (GetLoggedInUser(account.Username) is { } other)
        {
            if (!other.AccountData.IsGuest)
                other.Peer.Disconnect("Other user logged in");
            message.Respond("This account is already logged in", ResponseStatus.Unauthorized);
            return;
        }
        var user = message.Peer.AddExtension(CreateUserExtension(message.Peer));
        user.Load(account);
        var info = user.CreateInfoPacket();
        message.Peer.Disconnected += LogOut;
        // Add throws if the key exists, which the check above rules out. The entry is made before
        // the event so that listeners can already find the user with GetLoggedInUser.
        LoggedInUsers.Add(KeyOf(account.Username), user);
        TriggerLoggedInEvent(user);
        message.Respond(info, ResponseStatus.Success);
    }

    private void LogOut(IPeer peer)
    {
        peer.Disconnected -= LogOut;
        if (peer.GetExtension<IUserExtension>() is not { } user)
            return;
        // The key is built by KeyOf, as on login, so the entry is found whatever the case of the
        // name.
        LoggedInUsers.Remove(KeyOf(user.Username));
        TriggerLoggedOutEvent(user);
    }
}
