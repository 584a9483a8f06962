namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Sets new passwords for players who enter the code that was sent to their e-mail address.</summary>
public partial class AuthModule
{
    private const double SecondsToEnterCode = 15 * 60;
    private const int WrongTries = 5;

    // The open password resets by e-mail address. Because the code is short, it is valid for a limited time and number of
    // tries.
    private readonly Dictionary<string, ResetWindow> _resetWindows = [];

    protected virtual void HandlePasswordResetRequest(IIncommingMessage message) =>
        Database.GetAccountByEmail(Clean(message.AsString()), account =>
        {
            if (account is null)
            {
                message.Respond("No such e-mail in the system", ResponseStatus.Unauthorized);
                return;
            }
            OpenResetWindow(account.Email);
            var code = Svm.Helper.CreateRandomString(4);
            Database.SavePasswordResetCode(account, code, static () => { });
            if (SendMail(account.Email, "Password Reset Code", PasswordResetCode, code))
                message.Respond(ResponseStatus.Success);
            else
                message.Respond("Couldn't send an activation code to your e-mail", ResponseStatus.Default);
        });

    /// <summary>
    /// Handles a new password. The player needn't be logged in. The request is encrypted, because it contains the password.
    /// </summary>
    protected virtual void HandlePasswordChange(IIncommingMessage message)
    {
        ReadEncrypted(message, data => ChangePassword(message, data));
    }

    private void ChangePassword(IIncommingMessage message, Dictionary<string, string> data)
    {
        if (!data.TryGetValue("code", out var code) || !data.TryGetValue("password", out var password)
            || !data.TryGetValue("email", out var email))
        {
            message.Respond("Invalid request", ResponseStatus.Unauthorized);
            return;
        }
        email = Clean(email);
        Database.GetPasswordResetData(email, reset =>
        {
            if (!IsRightCode(email, code, reset?.Code))
            {
                message.Respond("Invalid code provided", ResponseStatus.Unauthorized);
                return;
            }
            _resetWindows.Remove(email);
            message.Work(() => SvmSecurity.CreateHash(password), hash => SavePassword(message, email, hash));
        });
    }

    private static void SavePassword(IIncommingMessage message, string email, string hash) =>
        Database.GetAccountByEmail(email, account =>
        {
            if (account is null)
                throw new InvalidOperationException($"The account of {email} vanished while its password was changed.");
            Database.SavePasswordResetCode(account, null, static () => { });
            account.Password = hash;
            Database.UpdateAccount(account, static () => { });
            message.Respond(ResponseStatus.Success);
        });

    // While a code is valid, a new one doesn't reset the number of tries, or the codes could be guessed.
    private void OpenResetWindow(string email)
    {
        foreach (var old in _resetWindows.Where(window => window.Value.Ends < Clock.RealTime)
            .Select(window => window.Key)
            .ToArray())
            _resetWindows.Remove(old);
        var triesLeft = _resetWindows.TryGetValue(email, out var open) ? open.TriesLeft : WrongTries;
        // When no tries are left, a request for a new code doesn't extend the time. Otherwise others could lock the owner out for
        // ever with such requests.
        if (triesLeft > 0)
            _resetWindows[email] = new ResetWindow(Clock.RealTime + SecondsToEnterCode, triesLeft);
    }

    private bool IsRightCode(string email, string code, string? expected)
    {
        if (!_resetWindows.TryGetValue(email, out var window) || window.Ends < Clock.RealTime || window.TriesLeft == 0)
            return false;
        if (code.Length > 0 && code == expected)
            return true;
        _resetWindows[email] = window with { TriesLeft = window.TriesLeft - 1 };
        return false;
    }

    private readonly record struct ResetWindow(double Ends, int TriesLeft);
}
