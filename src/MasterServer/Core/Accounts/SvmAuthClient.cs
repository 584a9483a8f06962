namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Logs the player of this process in and manages the player's account. Errors are passed to the callbacks.</summary>
public sealed class SvmAuthClient(IClientSocket connection) : SvmBaseClient(connection)
{
    private IPeer? _loggingInOn;

    /// <summary>Exactly one of the arguments is null.</summary>
    public delegate void LoginCallback(AccountInfoPacket? info, string? error);

    public event Action? LoggedIn;

    public event Action? Registered;

    public event Action? LoggedOut;

    /// <summary>
    /// Whether the player has logged in. It stays true when the connection is lost, until <see cref="LogOut"/> is called.
    /// </summary>
    public bool IsLoggedIn { get; private set; }

    public AccountInfoPacket? AccountInfo { get; private set; }

    // If the connection was lost during the login, there will be no response.
    private bool IsLoggingIn => _loggingInOn is { IsConnected: true };

    public void LogIn(string username, string password, LoginCallback callback, IClientSocket? connection = null) =>
        LogIn(new Dictionary<string, string> { ["username"] = username, ["password"] = password }, callback, connection);

    /// <summary>Logs in as a guest. The key "guest" is added to the given properties.</summary>
    public void LogInAsGuest(
        LoginCallback callback, Dictionary<string, string>? properties = null, IClientSocket? connection = null)
    {
        properties ??= [];
        properties["guest"] = "";
        LogIn(properties, callback, connection);
    }

    public void LogIn(Dictionary<string, string> data, LoginCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NoAccounts);
            return;
        }
        _loggingInOn = socket.Peer;
        SendEncrypted(socket, SvmOpCodes.LogIn, data, (status, response) =>
        {
            _loggingInOn = null;
            if (status != ResponseStatus.Success)
            {
                callback(null, response?.AsString(Refusals.NoReason) ?? "Failed to log in due to security issues");
                return;
            }
            IsLoggedIn = true;
            AccountInfo = response!.Deserialize(new AccountInfoPacket());
            callback(AccountInfo, null);
            LoggedIn?.Invoke();
        });
    }

    /// <summary>
    /// Registers an account. The data must contain "username", "password" and "email". The player isn't logged in by
    /// this.
    /// </summary>
    public void Register(Dictionary<string, string> data, SuccessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (IsLoggingIn)
            callback(false, "Log in is already in progress");
        else if (IsLoggedIn)
            callback(false, "Already logged in");
        else if (!socket.IsConnected)
            callback(false, Refusals.NoAccounts);
        else
            SendEncrypted(socket, SvmOpCodes.RegisterAccount, data, (status, response) =>
            {
                if (status != ResponseStatus.Success)
                {
                    callback(false, response?.AsString(Refusals.NoReason) ?? "Failed to register due to security issues");
                    return;
                }
                callback(true, null);
                Registered?.Invoke();
            });
    }

    public void ConfirmEmail(string code, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.ConfirmEmail, code, callback, connection, needsLogin: true);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void RequestEmailConfirmationCode(SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.RequestEmailConfirmCode, "", callback, connection, needsLogin: true);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void RequestPasswordReset(string email, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.PasswordResetCodeRequest, email, callback, connection, needsLogin: false);

    public void ChangePassword(PasswordChangeData data, SuccessCallback callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(false, Refusals.NoAccounts);
            return;
        }
        var request = new Dictionary<string, string>
        {
            ["email"] = data.Email,
            ["code"] = data.Code,
            ["password"] = data.NewPassword,
        };
        SendEncrypted(socket, SvmOpCodes.PasswordChange, request, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(true, null);
            else
                callback(false, response?.AsString(Refusals.NoReason) ?? "Failed to change the password due to security issues");
        });
    }

    /// <summary>Logs out. It does so by reconnecting, because a login lasts as long as its connection.</summary>
    public void LogOut(IClientSocket? connection = null)
    {
        if (!IsLoggedIn)
            return;
        IsLoggedIn = false;
        AccountInfo = null;
        if ((connection ?? Connection) is { IsConnected: true } socket)
            socket.Reconnect();
        LoggedOut?.Invoke();
    }

    private void Ask(short opCode, string text, SuccessCallback callback, IClientSocket? connection, bool needsLogin)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
            callback(false, Refusals.NoAccounts);
        else if (needsLogin && !IsLoggedIn)
            callback(false, "You're not logged in");
        else
            socket.SendMessage(opCode, text, Svm.Create.SuccessCallback(callback, Refusals.NoReason));
    }

    /// <summary>
    /// Encrypts and sends a request. If no key could be agreed on, the request isn't sent, and the callback gets an error without
    /// a response.
    /// </summary>
    private static void SendEncrypted(
        IClientSocket socket,
        short opCode,
        Dictionary<string, string> data,
        Action<ResponseStatus, IIncommingMessage?> callback) =>
        Svm.Security.GetAesKey(key =>
        {
            if (key is null)
                callback(ResponseStatus.Error, null);
            else
                socket.SendMessage(opCode, SvmSecurity.EncryptAES(data.ToBytes(), key), (status, response) =>
                    callback(status, response));
        }, socket);
}
