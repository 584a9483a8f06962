namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The database of accounts. Callbacks are called on the main thread, immediately or later.</summary>
public interface IAuthDatabase
{
    IAccountData CreateAccountObject();

    /// <summary>Finds an account by its username. Case is ignored: "BOB" and "Bob" are the same name.</summary>
    void GetAccount(string username, Action<IAccountData?> callback);

    void GetAccountByToken(string token, Action<IAccountData?> callback);

    void GetAccountByEmail(string email, Action<IAccountData?> callback);

    /// <summary>Saves the code for resetting the password. Null deletes it.</summary>
    void SavePasswordResetCode(IAccountData account, string? code, Action doneCallback);

    void GetPasswordResetData(string email, Action<IPasswordResetData?> callback);

    void SaveEmailConfirmationCode(string email, string code, Action doneCallback);

    void GetEmailConfirmationCode(string email, Action<string?> callback);

    void UpdateAccount(IAccountData account, Action doneCallback);

    /// <summary>Throws if the e-mail address or the username is already registered. The username's case is ignored.</summary>
    void InsertNewAccount(IAccountData account, Action doneCallback);

    void InsertToken(IAccountData account, string token, Action doneCallback);
}
