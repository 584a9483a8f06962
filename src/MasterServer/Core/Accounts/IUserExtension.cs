namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Who is logged in on a connection. Hangs on the peer under this type from the login to the end.</summary>
public interface IUserExtension
{
    IPeer Peer { get; }

    string Username { get; }

    IAccountData AccountData { get; set; }

    AccountInfoPacket CreateInfoPacket();

    void Load(IAccountData account);
}
