namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>Who chats on a connection, and where.</summary>
public class ChatUserExtension(IPeer peer, string username)
{
    public IPeer Peer { get; } = peer;

    public string Username { get; } = username;

    public HashSet<ChatChannel> CurrentChannels { get; } = [];

    /// <summary>Gets the messages without a receiver.</summary>
    public ChatChannel? DefaultChannel { get; set; }
}
