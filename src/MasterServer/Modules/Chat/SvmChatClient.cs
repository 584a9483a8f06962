/*
 * Sends a player's chat requests to the master server and raises events for the chat messages that
 * arrive. The constructor registers the handlers behind the events. Requests that name a channel
 * or user go through Ask, requests for names through AskForList, and chat text through
 * SendMessage. Each request takes an optional connection, which replaces the client's own for that
 * one call. Results reach the caller only through callbacks.
 */
namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>The requests of a player to the chat.</summary>
public sealed class SvmChatClient : SvmBaseClient
{
    public SvmChatClient(IClientSocket connection) : base(connection)
    {
        var terms = new MessageTerms(Sender.AnyMaster, 10_000, 5000);
        SetHandler(SvmOpCodes.UserJoinedChannel, terms, message => Raise(UserJoinedChannel, message));
        SetHandler(SvmOpCodes.UserLeftChannel, terms, message => Raise(UserLeftChannel, message));
        // Without a subscriber the packet isn't even read, because the null check comes before the
        // argument is evaluated.
        SetHandler(
            SvmOpCodes.ChatMessage, terms, message => MessageReceived?.Invoke(message.Deserialize(new ChatMessagePacket())));
    }

    /// <summary>Receives a list of names. It is empty after an error.</summary>
    public delegate void ChatListCallback(List<string> names, string? error);

    /// <summary>Raised with the names of the channel and the user.</summary>
    public event Action<string, string>? UserJoinedChannel;

    /// <summary>Raised with the names of the channel and the user.</summary>
    public event Action<string, string>? UserLeftChannel;

    public event Action<ChatMessagePacket>? MessageReceived;

    public void PickUsername(string username, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.PickUsername, username, callback, connection);

    public void JoinChannel(string channel, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.JoinChannel, channel, callback, connection);

    public void LeaveChannel(string channel, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.LeaveChannel, channel, callback, connection);

    public void SetDefaultChannel(string channel, SuccessCallback callback, IClientSocket? connection = null) =>
        Ask(SvmOpCodes.SetDefaultChannel, channel, callback, connection);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void GetMyChannels(ChatListCallback callback, IClientSocket? connection = null) =>
        AskForList(SvmOpCodes.GetCurrentChannels, "", callback, connection);

    /// <summary>
    /// The names arrive through AskForList, so a refused request gives an empty list with an error,
    /// while an empty channel gives an empty list without one.
    /// </summary>
    public void GetUsersInChannel(string channel, ChatListCallback callback, IClientSocket? connection = null) =>
        AskForList(SvmOpCodes.GetUsersInChannel, channel, callback, connection);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void SendToDefaultChannel(string message, SuccessCallback callback, IClientSocket? connection = null) =>
        SendChannelMessage("", message, callback, connection);

    /// <summary>
    /// An empty channel name stands for the user's default channel, which is how
    /// SendToDefaultChannel uses this method.
    /// </summary>
    public void SendChannelMessage(string channel, string message, SuccessCallback callback, IClientSocket? connection = null) =>
        SendMessage(
            new ChatMessagePacket { Type = ChatMessageType.ChannelMessage, Receiver = channel, Message = message },
            callback,
            connection);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void SendPrivateMessage(string username, string message, SuccessCallback callback, IClientSocket? connection = null) =>
        SendMessage(
            new ChatMessagePacket { Type = ChatMessageType.PrivateMessage, Receiver = username, Message = message },
            callback,
            connection);

    /// <summary>
    /// The packet's type tells whether its receiver is a channel or a user, so the two must be set
    /// together, as the methods above do.
    /// </summary>
    public void SendMessage(ChatMessagePacket packet, SuccessCallback callback, IClientSocket? connection = null) =>
        (connection ?? Connection).SendMessage(
            SvmOpCodes.ChatMessage, packet, Svm.Create.SuccessCallback(callback, Refusals.NoReason));

    private static void Raise(Action<string, string>? listeners, IIncommingMessage message)
    {
        // The body must hold exactly two strings, first the channel and then the user. For
        // example, ["trade", "ann"] raises the event, while a list of one or three strings is
        // dropped silently.
        if (new List<string>().FromBytes(message.AsBytes()) is [var channel, var username])
            listeners?.Invoke(channel, username);
    }

    /// <summary>
    /// Without a connection nothing is sent, and the callback runs before this method returns.
    /// Callers must therefore be ready for the callback before they make the request.
    /// </summary>
    private void Ask(short opCode, string name, SuccessCallback callback, IClientSocket? connection)
    {
        var socket = connection ?? Connection;
        if (socket.IsConnected)
            socket.SendMessage(opCode, name, Svm.Create.SuccessCallback(callback, Refusals.NoReason));
        else
            callback(false, Refusals.NotConnected);
    }

    /// <summary>
    /// Like Ask, this reports a missing connection at once. Otherwise the response is read by its
    /// status: on success its body is a list of names and the error is null, on any other status
    /// the body is the error text. The callback's list is therefore never null.
    /// </summary>
    private void AskForList(short opCode, string name, ChatListCallback callback, IClientSocket? connection)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback([], Refusals.NotConnected);
            return;
        }
        socket.SendMessage(opCode, name, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(new List<string>().FromBytes(response.AsBytes()), null);
            else
                callback([], response.AsString(Refusals.NoReason));
        });
    }
}
