namespace Ironvale.MasterServer.Modules.Chat;

public class ChatChannel(string name)
{
    private readonly Dictionary<string, ChatUserExtension> _users = [];

    /// <summary>The channel's name, as the player who created it wrote it.</summary>
    public string Name { get; } = name;

    public IReadOnlyCollection<ChatUserExtension> Users => _users.Values;

    /// <summary>Adds a user. Returns false if there already is one with the same name.</summary>
    public bool AddUser(ChatUserExtension user)
    {
        if (!IsUserAllowed(user))
            return false;
        user.Peer.Disconnected += OnUserDisconnect;
        _users.Add(user.Username, user);
        user.CurrentChannels.Add(this);
        OnJoined(user);
        return true;
    }

    public void RemoveUser(ChatUserExtension user)
    {
        user.Peer.Disconnected -= OnUserDisconnect;
        user.CurrentChannels.Remove(this);
        if (user.DefaultChannel == this)
            user.DefaultChannel = null;
        if (_users.Remove(user.Username))
            OnLeft(user);
    }

    /// <summary>
    /// Sends a message to all users of the channel, including the sender. Users whose connections are too slow don't get it.
    /// </summary>
    public virtual void BroadcastMessage(ChatMessagePacket packet)
    {
        packet.Receiver = Name;
        Tell(MessageHelper.Create(SvmOpCodes.ChatMessage, packet), static user => user.CanListen);
    }

    protected virtual bool IsUserAllowed(ChatUserExtension user) => !_users.ContainsKey(user.Username);

    protected virtual void OnJoined(ChatUserExtension user) =>
        Tell(
            MessageHelper.Create(SvmOpCodes.UserJoinedChannel, new List<string> { Name, user.Username }.ToBytes()),
            other => other != user);

    protected virtual void OnLeft(ChatUserExtension user) =>
        Tell(
            MessageHelper.Create(SvmOpCodes.UserLeftChannel, new List<string> { Name, user.Username }.ToBytes()),
            static _ => true);

    protected virtual void OnUserDisconnect(IPeer peer)
    {
        if (peer.GetExtension<ChatUserExtension>() is { } user)
            RemoveUser(user);
    }

    private void Tell(IMessage message, Func<ChatUserExtension, bool> whom)
    {
        foreach (var user in _users.Values)
        {
            if (whom(user))
                user.Peer.SendMessage(message, DeliveryMethod.Reliable);
        }
    }
}
