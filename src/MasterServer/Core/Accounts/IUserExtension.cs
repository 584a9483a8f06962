namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// The player who is logged in on a connection. It is an extension of the peer from the login to the end of the
/// connection.
/// </summary>
public interface IUserExtension
{
    IPeer Peer { get; }

    string Username { get; }

    IAccountData AccountData { get; set; }

    AccountInfoPacket CreateInfoPacket();

    void Load(IAccountData account);
}
