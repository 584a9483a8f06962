namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>Who chats on a connection, and where.</summary>
public class ChatUserExtension(IPeer peer, string username)
{
    public IPeer Peer { get; } = peer;

    public string Username { get; } = username;

    public HashSet<ChatChannel> CurrentChannels { get; } = [];

    /// <summary>False for whoever hasn't read yet what he was told before: more messages would end his connection.</summary>
    public bool CanListen => Peer is not PeerWsServerWisp { IsBehind: true };

    /// <summary>Gets the messages without a receiver.</summary>
    public ChatChannel? DefaultChannel { get; set; }
}
