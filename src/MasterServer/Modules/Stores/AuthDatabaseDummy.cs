namespace Ironvale.MasterServer.Modules.Stores;

/// <summary>
/// Keeps the newest accounts in memory until the process ends. It doesn't keep the codes that confirm e-mail addresses or reset
/// passwords. All callbacks are called before the method returns.
/// </summary>
public sealed class AuthDatabaseDummy : IAuthDatabase
{
    /// <summary>Anybody can create accounts, and each is compared with all others, so there can't be any number of them.</summary>
    public const int Most = 1000;

    private readonly List<IAccountData> _list = [];

    /// <summary>Creates an account. It isn't kept before it is inserted, which never happens for guests.</summary>
    public IAccountData CreateAccountObject() => new AccountDataDummy();

    public void GetAccount(string username, Action<IAccountData?> callback) => callback(Find(username));

    public void GetAccountByToken(string token, Action<IAccountData?> callback) =>
        callback(_list.Find(account => account.Token == token));

    public void GetAccountByEmail(string email, Action<IAccountData?> callback) =>
        callback(_list.Find(account => account.Email == email));

    public void SavePasswordResetCode(IAccountData account, string? code, Action doneCallback) => doneCallback();

    public void GetPasswordResetData(string email, Action<IPasswordResetData?> callback) => callback(null);

    public void SaveEmailConfirmationCode(string email, string code, Action doneCallback) => doneCallback();

    public void GetEmailConfirmationCode(string email, Action<string?> callback) => callback("");

    public void UpdateAccount(IAccountData account, Action doneCallback)
    {
        var index = _list.FindIndex(known => known.Username == account.Username);
        if (index >= 0)
            _list[index] = account;
        doneCallback();
    }

    public void InsertNewAccount(IAccountData account, Action doneCallback)
    {
        if (Find(account.Username) is not null || _list.Exists(known => known.Email == account.Email))
            throw new InvalidOperationException($"There is an account named {account.Username} or with its e-mail address.");
        if (_list.Count == Most)
            _list.RemoveAt(0);
        _list.Add(account);
        doneCallback();
    }

    public void InsertToken(IAccountData account, string token, Action doneCallback)
    {
        if (Find(account.Username) is { } known)
            known.Token = token;
        doneCallback();
    }

    // Names that differ only in upper and lower case belong to the same account.
    private IAccountData? Find(string username) =>
        _list.Find(account => account.Username.ToLowerInvariant() == username.ToLowerInvariant());
}
