namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// The player who is logged in on a connection. It is attached to the connection from the login until the connection ends.
/// </summary>
public interface IUserExtension
{
    IPeer Peer { get; }

    string Username { get; }

    IAccountData AccountData { get; set; }

    AccountInfoPacket CreateInfoPacket();

    void Load(IAccountData account);
}
