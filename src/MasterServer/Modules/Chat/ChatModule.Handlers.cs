namespace Ironvale.MasterServer.Modules.Chat;

public partial class ChatModule
{
    // The length of usernames is limited, because every user can request the list of all names in a channel.
    private const int LongestUsername = 64;

    private const int LongestMessage = 1000;

    // The most bytes of a name of a user or channel, and of a message with its receiver. Longer names and messages are refused by
    // their letters too, with an answer that says so.
    private const int LongestName = 400;
    private const int LongestPacket = 5000;

    private const string Forbidden = "This channel is forbidden";

    // The most channels that a user can be in. Joining a channel can create it, and a channel with users isn't removed. Without
    // this limit, a single user could use up all channels that the server allows.
    private const int MostChannelsOfUser = 100;

    protected virtual void HandlePickUsername(IIncommingMessage message)
    {
        var username = message.AsString();
        if (!AllowUsernamePicking)
        {
            Refuse(message, "Username picking is disabled");
            return;
        }
        if (username.Contains(' '))
        {
            Refuse(message, "Username cannot contain whitespaces");
            return;
        }
        // A registered name can't be chosen even if its owner isn't online. Otherwise messages for the owner would reach
        // another player.
        if (_auth is null)
            PickUsername(message, username, isRegistered: false);
        else
            _auth.FindOutWhetherRegistered(username, isRegistered => PickUsername(message, username, isRegistered));
    }

    private void PickUsername(IIncommingMessage message, string username, bool isRegistered)
    {
        if (message.Peer.GetExtension<ChatUserExtension>() is { } known)
        {
            message.Respond($"You're already identified as: {known.Username}", ResponseStatus.Default);
            return;
        }
        if (isRegistered || ChatUsers.ContainsKey(username.ToLowerInvariant()))
        {
            Refuse(message, "There's already a user who has the same username");
            return;
        }
        var user = CreateChatUser(message.Peer, username);
        if (username.Length > LongestUsername || !message.Peer.IsConnected || !AddChatUser(user))
        {
            Refuse(message, "Failed to add user to chat");
            return;
        }
        message.Peer.AddExtension(user);
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleJoinChannel(IIncommingMessage message)
    {
        var user = UserOf(message);
        if (FindChannel(message) is not { } channel)
            return;
        if (user.CurrentChannels.Count >= MostChannelsOfUser || !channel.AddUser(user))
        {
            Refuse(message, "Failed to join a channel");
            return;
        }
        if (SetFirstChannelAsLocal && user.CurrentChannels.Count == 1)
            user.DefaultChannel = channel;
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleLeaveChannel(IIncommingMessage message)
    {
        var user = UserOf(message);
        if (!Channels.TryGetValue(message.AsString().ToLowerInvariant(), out var channel))
        {
            Refuse(message, "This channel does not exist");
            return;
        }
        // Two users have the same name if one picked it in the chat before the other registered an account with it. If only the
        // other user is in the channel, that user must stay there.
        if (user.CurrentChannels.Contains(channel))
            channel.RemoveUser(user);
        if (SetLastChannelAsLocal && user.CurrentChannels.Count == 1)
            user.DefaultChannel = user.CurrentChannels.First();
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleSetDefaultChannel(IIncommingMessage message)
    {
        var user = UserOf(message);
        if (FindChannel(message) is not { } channel)
            return;
        if (!user.CurrentChannels.Contains(channel)
            && (user.CurrentChannels.Count >= MostChannelsOfUser || !channel.AddUser(user)))
        {
            Refuse(message, "Failed to join a channel");
            return;
        }
        user.DefaultChannel = channel;
        message.Respond(ResponseStatus.Success);
    }

    /// <summary>Responds with the names of a channel's users. A channel that doesn't exist is created.</summary>
    protected virtual void HandleGetUsersInChannel(IIncommingMessage message)
    {
        if (FindChannel(message) is { } channel)
            message.Respond(channel.Users.Select(user => user.Username).ToList().ToBytes(), ResponseStatus.Success);
    }

    protected virtual void HandleSendChatMessage(IIncommingMessage message)
    {
        var user = UserOf(message);
        var packet = message.Deserialize(new ChatMessagePacket());
        if (packet.Message.Length > LongestMessage)
            Refuse(message, "The message is too long");
        else if (!OnChatMessageReceived(packet, user, message))
            message.Respond("Invalid message", ResponseStatus.NotHandled);
    }

    protected virtual void HandeGetCurrentChannels(IIncommingMessage message)
    {
        var names = UserOf(message).CurrentChannels.Select(channel => channel.Name).ToList();
        message.Respond(names.ToBytes(), ResponseStatus.Success);
    }

    /// <summary>
    /// Delivers a message and responds to the sender. Returns false if the type of the message is unknown.
    /// </summary>
    protected virtual bool OnChatMessageReceived(ChatMessagePacket packet, ChatUserExtension sender, IIncommingMessage request)
    {
        packet.Sender = sender.Username;
        switch (packet.Type)
        {
            case ChatMessageType.PrivateMessage:
                if (!ChatUsers.TryGetValue(packet.Receiver.ToLowerInvariant(), out var receiver))
                {
                    Refuse(request, $"User '{packet.Receiver}' is not online");
                }
                else if (!receiver.CanListen)
                {
                    Refuse(request, $"User '{packet.Receiver}' gets too many messages");
                }
                else
                {
                    receiver.Peer.SendMessage(SvmOpCodes.ChatMessage, packet);
                    request.Respond(ResponseStatus.Success);
                }
                return true;
            case ChatMessageType.ChannelMessage:
                SendToChannel(packet, sender, request);
                return true;
            default:
                return false;
        }
    }

    private static void Refuse(IIncommingMessage message, string reason) => message.Respond(reason, ResponseStatus.Failed);

    /// <summary>The sender. The terms of the messages see to it that there is one.</summary>
    private static ChatUserExtension UserOf(IIncommingMessage message) => message.Peer.GetExtension<ChatUserExtension>()!;

    private void SendToChannel(ChatMessagePacket packet, ChatUserExtension sender, IIncommingMessage request)
    {
        var channel = packet.Receiver.Length == 0
            ? sender.DefaultChannel
            : sender.CurrentChannels.FirstOrDefault(channel =>
                channel.Name.Equals(packet.Receiver, StringComparison.OrdinalIgnoreCase));
        if (channel is null)
        {
            Refuse(request, packet.Receiver.Length == 0
                ? "No channel is set to be your local channel"
                : $"You're not in the '{packet.Receiver}' channel");
            return;
        }
        channel.BroadcastMessage(packet);
        request.Respond(ResponseStatus.Success);
    }

    private ChatChannel? FindChannel(IIncommingMessage message)
    {
        var channel = GetOrCreateChannel(message.AsString());
        if (channel is null)
            Refuse(message, Forbidden);
        return channel;
    }
}
