/*
 * Pairs an e-mail address with the code that resets its password.
 */
namespace Ironvale.MasterServer.Core.Accounts;

public interface IPasswordResetData
{
    string Email { get; set; }

    string Code { get; set; }
}
