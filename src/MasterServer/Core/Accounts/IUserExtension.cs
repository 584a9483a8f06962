namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The player who is logged in on a connection.</summary>
public interface IUserExtension
{
    IPeer Peer { get; }

    string Username { get; }

    IAccountData AccountData { get; set; }

    AccountInfoPacket CreateInfoPacket();

    void Load(IAccountData account);
}
