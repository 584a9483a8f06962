namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>A user of the chat, with the channels that the user has joined.</summary>
public class ChatUserExtension(IPeer peer, string username)
{
    public IPeer Peer { get; } = peer;

    public string Username { get; } = username;

    public HashSet<ChatChannel> CurrentChannels { get; } = [];

    /// <summary>
    /// Whether messages can be sent to the user. False while the user's connection is too slow for those already sent, because
    /// more of them would end it.
    /// </summary>
    public bool CanListen => Peer is not PeerWsServerWisp { IsBehind: true };

    /// <summary>The channel for messages without a receiver.</summary>
    public ChatChannel? DefaultChannel { get; set; }
}
