/*
 * Stands in for the account database in the tests of AuthModule. Accounts and tokens are passed on
 * to AuthDatabaseDummy, while reset codes are kept per address and the confirmation code in a
 * single property. The methods that handle codes call back before they return.
 */
using Ironvale.MasterServer.Modules.Stores;

namespace Ironvale.MasterServer.Tests.Accounts;

/// <summary>
/// Keeps accounts in memory, together with the reset and confirmation codes that <see cref="AuthDatabaseDummy"/> doesn't
/// store.
/// </summary>
internal sealed class Store : IAuthDatabase
{
    private readonly AuthDatabaseDummy accounts = new();
    /// <summary>
    /// Keyed by the address as it is spelled in the account, with regard to case, so a caller has
    /// to bring an address into that form before it asks.
    /// </summary>
    private readonly Dictionary<string, ResetData> resets = [];

    /// <summary>
    /// One code serves all addresses, and a test can overwrite it to set up a case.
    /// </summary>
    public string ConfirmationCode { get; set; } = "";

    public IAccountData Find(string username)
    {
        IAccountData? found = null;
        // Relies on the callback running before GetAccount returns. For an unknown name the result
        // is null in spite of its type, so tests ask only for accounts they have registered.
        accounts.GetAccount(username, account => found = account);
        return found!;
    }

    public IAccountData CreateAccountObject() => accounts.CreateAccountObject();

    public void GetAccount(string username, Action<IAccountData?> callback) => accounts.GetAccount(username, callback);

    public void GetAccountByToken(string token, Action<IAccountData?> callback) => accounts.GetAccountByToken(token, callback);

    public void GetAccountByEmail(string email, Action<IAccountData?> callback) => accounts.GetAccountByEmail(email, callback);

    public void SavePasswordResetCode(IAccountData account, string? code, Action doneCallback)
    {
        // A new code replaces the earlier one. A null code leaves an entry with an empty code
        // instead of removing it, so only an address that never had a code gives null in
        // GetPasswordResetData.
        resets[account.Email] = new ResetData { Email = account.Email, Code = code ?? "" };
        doneCallback();
    }

    public void GetPasswordResetData(string email, Action<IPasswordResetData?> callback) =>
        callback(resets.GetValueOrDefault(email));

    public void SaveEmailConfirmationCode(string email, string code, Action doneCallback)
    {
        ConfirmationCode = code;
        doneCallback();
    }

    public void GetEmailConfirmationCode(string email, Action<string?> callback) => callback(ConfirmationCode);

    public void UpdateAccount(IAccountData account, Action doneCallback) => accounts.UpdateAccount(account, doneCallback);

    public void InsertNewAccount(IAccountData account, Action doneCallback) => accounts.InsertNewAccount(account, doneCallback);

    public void InsertToken(IAccountData account, string token, Action doneCallback) =>
        accounts.InsertToken(account, token, doneCallback);

    private sealed class ResetData : IPasswordResetData
    {
        public string Email { get; set; } = "";

        public string Code { get; set; } = "";
    }
}
