/*
 * Ties a connection to account data, from which the username and the info packet are read anew at
 * each use, so Load must run before either is asked for.
 */
namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The player who is logged in on a connection.</summary>
public class UserExtension(IPeer peer) : IUserExtension
{
    public IPeer Peer { get; } = peer;

    public string Username => AccountData.Username;

    public IAccountData AccountData { get; set; } = null!;

    public virtual AccountInfoPacket CreateInfoPacket() => new()
    {
        Username = AccountData.Username,
        IsAdmin = AccountData.IsAdmin,
        IsGuest = AccountData.IsGuest,
        Properties = AccountData.Properties,
    };

    public virtual void Load(IAccountData account) => AccountData = account;
}
