namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// Logs players in and keeps the list of those who are logged in. A login lasts as long as the connection.
/// </summary>
public partial class AuthModule : ServerModuleBehaviour
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(AuthModule));

    // The most bytes of what players send to log in or to register, encrypted.
    private const int LongestCredentials = 4000;

    // The most bytes of an e-mail address, and of a code that was sent to one.
    private const int LongestEmail = 320;
    private const int LongestCode = 100;

    /// <summary>Raised before the response to the login is sent.</summary>
    public event Action<IUserExtension>? LoggedIn;

    public event Action<IUserExtension>? LoggedOut;

    public event Action<IPeer, IAccountData>? Registered;

    public event Action<IAccountData>? EmailConfirmed;

    public bool EnableGuestLogin { get; set; } = true;

    public string GuestPrefix { get; set; } = "Guest-";

    public int NextGuestId { get; set; }

    /// <summary>The permission level that a connection needs to request the accounts of other players.</summary>
    public int GetPeerDataPermissionsLevel { get; set; }

    public AuthModuleConfig Config { get; set; } = new();

    public Mailer? Mailer { get; set; }

    /// <summary>The text of the e-mail that confirms an address; {0} is the code.</summary>
    public string ActivationForm { get; set; } = "<h1>Activation</h1><p>Your email activation code is: <b>{0}</b> </p>";

    /// <summary>The text of the e-mail for a forgotten password; {0} is the code.</summary>
    public string PasswordResetCode { get; set; } = "<h1>Password Reset Code</h1><p>Your password reset code is: <b>{0}</b> </p>";

    /// <summary>The players who are logged in, by username in lower case.</summary>
    public Dictionary<string, IUserExtension> LoggedInUsers { get; } = [];

    private static IAuthDatabase Database =>
        Svm.Server.DbAccessors.GetAccessor<IAuthDatabase>()
        ?? throw new InvalidOperationException($"The master has no store for accounts. Set one for {nameof(IAuthDatabase)}.");

    public override void Initialize(IServer server)
    {
        if (!Mailer.IsAlive())
            Mailer = Scenes.FindFirst<Mailer>();
        var secret = new MessageTerms(Sender.Anybody, LongestCredentials, LongestText: 0);
        server.SetHandler(SvmOpCodes.LogIn, secret, HandleLogIn);
        server.SetHandler(SvmOpCodes.RegisterAccount, secret, HandleRegister);
        server.SetHandler(
            SvmOpCodes.PasswordResetCodeRequest, MessageTerms.Text(Sender.Anybody, LongestEmail), HandlePasswordResetRequest);
        server.SetHandler(SvmOpCodes.RequestEmailConfirmCode, MessageTerms.Number(Sender.Anybody), HandleRequestEmailConfirmCode);
        server.SetHandler(SvmOpCodes.ConfirmEmail, MessageTerms.Text(Sender.Anybody, LongestCode), HandleEmailConfirmation);
        server.SetHandler(SvmOpCodes.GetLoggedInCount, MessageTerms.Number(Sender.Anybody), HandleGetLoggedInCount);
        server.SetHandler(SvmOpCodes.PasswordChange, secret, HandlePasswordChange);
        server.SetHandler(
            SvmOpCodes.GetPeerAccountInfo, MessageTerms.Number(new Sender(HasGetPeerInfoPermissions)), HandleGetPeerAccountInfo);
    }

    /// <summary>The player who is logged in with a username, or null. Case is ignored.</summary>
    public IUserExtension? GetLoggedInUser(string username) => LoggedInUsers.GetValueOrDefault(KeyOf(username));

    /// <summary>Tells whether a username is registered. Case is ignored.</summary>
    public void FindOutWhetherRegistered(string username, Action<bool> callback) =>
        Database.GetAccount(username, account => callback(account is not null));

    /// <summary>
    /// Whether a player is logged in. The name must be in lower case; <see cref="GetLoggedInUser"/> accepts any case.
    /// </summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public bool IsUserLoggedIn(string username) => LoggedInUsers.ContainsKey(username);

    public string GenerateGuestUsername() => GuestPrefix + NextGuestId++;

    public bool HasGetPeerInfoPermissions(IPeer peer) => Server!.HasPermission(peer, GetPeerDataPermissionsLevel);

    public void TriggerLoggedInEvent(IUserExtension user) => Tell(LoggedIn, user);

    public void TriggerLoggedOutEvent(IUserExtension user) => Tell(LoggedOut, user);

    public void TriggerRegisteredEvent(IPeer peer, IAccountData account) => Registered?.Invoke(peer, account);

    public void TriggerEmailConfirmed(IAccountData account) => EmailConfirmed?.Invoke(account);

    protected virtual IUserExtension CreateUserExtension(IPeer peer) => new UserExtension(peer);

    protected virtual void HandleGetLoggedInCount(IIncommingMessage message) =>
        message.Respond(LoggedInUsers.Count, ResponseStatus.Success);

    protected virtual void HandleGetPeerAccountInfo(IIncommingMessage message)
    {
        var peerId = message.AsInt();
        if (Server!.GetPeer(peerId) is not { } peer)
            message.Respond("Peer with a given ID is not in the game", ResponseStatus.Error);
        else if (peer.GetExtension<IUserExtension>() is not { } user)
            message.Respond("Peer has not been authenticated", ResponseStatus.Failed);
        else
            message.Respond(
                new PeerAccountInfoPacket { PeerId = peerId, Username = user.Username, Properties = user.AccountData.Properties },
                ResponseStatus.Success);
    }

    /// <summary>Usernames that differ only in case are the same.</summary>
    private static string KeyOf(string username) => username.ToLowerInvariant();

    /// <summary>
    /// Players may write their e-mail address in different ways, so case and surrounding spaces are ignored.
    /// </summary>
    private static string Clean(string email) => email.Trim().ToLowerInvariant();

    /// <summary>
    /// Decrypts the data of a request. If no encryption key was agreed on for the connection yet, the request is refused.
    /// </summary>
    private static void ReadEncrypted(IIncommingMessage message, Action<Dictionary<string, string>> then)
    {
        if (message.Peer.GetExtension<PeerSecurityExtension>()?.AesKey is { } key)
            message.Work(() => new Dictionary<string, string>().FromBytes(SvmSecurity.DecryptAES(message.AsBytes(), key)), then);
        else
            message.Respond("Insecure request", ResponseStatus.Unauthorized);
    }

    // An exception in one listener must not stop the login or the other listeners.
    private static void Tell(Action<IUserExtension>? listeners, IUserExtension user)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard.Call((listener, user), static call => call.listener(call.user));
    }
}
