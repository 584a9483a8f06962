namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>
/// Chat channels and private messages, for players who have logged in or chosen a name. A player's default channel gets the
/// player's messages that name no channel.
/// </summary>
public partial class ChatModule : ServerModuleBehaviour
{
    // From this number of channels on, empty ones are removed before a new one is created.
    private const int ManyChannels = 10_000;

    private AuthModule? _auth;

    /// <summary>Whether players use the names with which they have logged in.</summary>
    public bool UseAuthModule { get; set; } = true;

    /// <summary>Words that names of channels must not contain. Case is ignored.</summary>
    public List<string> ForbiddenWordsInChNames { get; } = [];

    /// <summary>Whether a channel becomes a player's default channel if the player joins it while in no other.</summary>
    public bool SetFirstChannelAsLocal { get; set; } = true;

    /// <summary>Whether a player's last remaining channel becomes the default channel.</summary>
    public bool SetLastChannelAsLocal { get; set; } = true;

    public bool AllowUsernamePicking { get; set; } = true;

    public int MinChannelNameLength { get; set; } = 2;

    public int MaxChannelNameLength { get; set; } = 25;

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(ChatModule));

    /// <summary>The users by name in lower case.</summary>
    protected Dictionary<string, ChatUserExtension> ChatUsers { get; } = [];

    /// <summary>The channels by name in lower case.</summary>
    protected Dictionary<string, ChatChannel> Channels { get; } = [];

    public override void Initialize(IServer server)
    {
        Logger.Level = LogLevel;
        var user = new Sender(static peer => peer.HasExtension<ChatUserExtension>(), "Chat cannot identify you");
        server.SetHandler(SvmOpCodes.PickUsername, MessageTerms.Text(Sender.Anybody, LongestName), HandlePickUsername);
        server.SetHandler(SvmOpCodes.JoinChannel, MessageTerms.Text(user, LongestName), HandleJoinChannel);
        server.SetHandler(SvmOpCodes.LeaveChannel, MessageTerms.Text(user, LongestName), HandleLeaveChannel);
        server.SetHandler(SvmOpCodes.SetDefaultChannel, MessageTerms.Text(user, LongestName), HandleSetDefaultChannel);
        server.SetHandler(SvmOpCodes.GetUsersInChannel, MessageTerms.Text(user, LongestName), HandleGetUsersInChannel);
        server.SetHandler(SvmOpCodes.ChatMessage, new(user, LongestPacket, LongestPacket), HandleSendChatMessage);
        server.SetHandler(SvmOpCodes.GetCurrentChannels, MessageTerms.Number(user), HandeGetCurrentChannels);
        if (!UseAuthModule)
            return;
        _auth = server.GetModule<AuthModule>();
        if (_auth is null)
        {
            Logger.Error("Chat module was set to use Auth module, but Auth module was not found");
            return;
        }
        _auth.LoggedIn += OnUserLoggedIn;
        _auth.LoggedOut += OnUserLoggedOut;
    }

    /// <summary>
    /// Changes a player's name. With <paramref name="joinSameChannels"/>, the player stays in all channels and keeps the
    /// default one.
    /// </summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void ChangeUsername(IPeer peer, string newUsername, bool joinSameChannels = true)
    {
        if (peer.GetExtension<ChatUserExtension>() is not { } user)
            return;
        var channels = user.CurrentChannels.ToArray();
        var defaultChannel = user.DefaultChannel;
        RemoveChatUser(user);
        var renamed = peer.AddExtension(CreateChatUser(peer, newUsername));
        AddChatUser(renamed);
        if (!joinSameChannels)
            return;
        foreach (var channel in channels)
            channel.AddUser(renamed);
        if (defaultChannel is not null && renamed.CurrentChannels.Contains(defaultChannel))
            renamed.DefaultChannel = defaultChannel;
    }

    /// <summary>
    /// Returns the channel with this name. Creates it if necessary, or returns null if the name isn't allowed or there are too
    /// many channels.
    /// </summary>
    public virtual ChatChannel? GetOrCreateChannel(string channelName) => GetOrCreateChannel(channelName, ignoreForbidden: false);

    public virtual ChatChannel? GetOrCreateChannel(string channelName, bool ignoreForbidden)
    {
        var key = channelName.ToLowerInvariant();
        if (Channels.TryGetValue(key, out var channel))
            return channel;
        if (channelName.Length < MinChannelNameLength || channelName.Length > MaxChannelNameLength)
            return null;
        if (!ignoreForbidden
            && ForbiddenWordsInChNames.Any(word => word.Length > 0 && key.Contains(word, StringComparison.OrdinalIgnoreCase)))
            return null;
        if (Channels.Count >= ManyChannels)
            ForgetEmptyChannels();
        if (Channels.Count >= ManyChannels)
            return null;
        channel = new ChatChannel(channelName);
        Channels[key] = channel;
        return channel;
    }

    protected override void OnCreated() => AddOptionalDependency<AuthModule>();

    protected virtual ChatUserExtension CreateChatUser(IPeer peer, string username) => new(peer, username);

    protected virtual bool AddChatUser(ChatUserExtension user)
    {
        ChatUsers[user.Username.ToLowerInvariant()] = user;
        user.Peer.Disconnected += OnClientDisconnected;
        return true;
    }

    protected virtual void RemoveChatUser(ChatUserExtension user)
    {
        // Another player may have logged in with the same name and replaced this user.
        if (ChatUsers.GetValueOrDefault(user.Username.ToLowerInvariant()) == user)
            ChatUsers.Remove(user.Username.ToLowerInvariant());
        foreach (var channel in user.CurrentChannels.ToArray())
            channel.RemoveUser(user);
        user.Peer.Disconnected -= OnClientDisconnected;
    }

    protected virtual void OnUserLoggedIn(IUserExtension account)
    {
        // Before logging in, the player may have used the chat with another name.
        if (account.Peer.GetExtension<ChatUserExtension>() is { } before)
            RemoveChatUser(before);
        var user = CreateChatUser(account.Peer, account.Username);
        AddChatUser(user);
        account.Peer.AddExtension(user);
    }

    protected virtual void OnUserLoggedOut(IUserExtension account) => OnClientDisconnected(account.Peer);

    protected virtual void OnClientDisconnected(IPeer peer)
    {
        if (peer.GetExtension<ChatUserExtension>() is { } user)
            RemoveChatUser(user);
    }

    private void ForgetEmptyChannels()
    {
        foreach (var (key, channel) in Channels)
        {
            if (channel.Users.Count == 0)
                Channels.Remove(key);
        }
    }
}
