namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// Where accounts are kept. Callbacks come on the main thread, at once or later; null means that there is none.
/// </summary>
public interface IAuthDatabase
{
    IAccountData CreateAccountObject();

    /// <summary>Finds it in whatever letter case: "BOB" and "Bob" are one name.</summary>
    void GetAccount(string username, Action<IAccountData?> callback);

    void GetAccountByToken(string token, Action<IAccountData?> callback);

    void GetAccountByEmail(string email, Action<IAccountData?> callback);

    /// <summary>Null clears the code.</summary>
    void SavePasswordResetCode(IAccountData account, string? code, Action doneCallback);

    void GetPasswordResetData(string email, Action<IPasswordResetData?> callback);

    void SaveEmailConfirmationCode(string email, string code, Action doneCallback);

    void GetEmailConfirmationCode(string email, Action<string?> callback);

    void UpdateAccount(IAccountData account, Action doneCallback);

    /// <summary>Throws when the username, in whatever letter case, or the e-mail belongs to somebody.</summary>
    void InsertNewAccount(IAccountData account, Action doneCallback);

    void InsertToken(IAccountData account, string token, Action doneCallback);
}
