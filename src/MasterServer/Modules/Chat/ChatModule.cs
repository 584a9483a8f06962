namespace Ironvale.MasterServer.Modules.Chat;

/// <summary>Channels and private messages for players who have logged in or picked a name.</summary>
public partial class ChatModule : ServerModuleBehaviour
{
    // Anybody may name new channels, and they are kept when everybody has left.
    private const int ManyChannels = 10_000;

    private AuthModule? _auth;

    /// <summary>Whether players chat under the names with which they logged in.</summary>
    public bool UseAuthModule { get; set; } = true;

    /// <summary>Letter case doesn't matter.</summary>
    public List<string> ForbiddenWordsInChNames { get; } = [];

    /// <summary>Whether the first channel that a player joins becomes his default one.</summary>
    public bool SetFirstChannelAsLocal { get; set; } = true;

    /// <summary>Whether the only channel that is left to a player becomes his default one.</summary>
    public bool SetLastChannelAsLocal { get; set; } = true;

    public bool AllowUsernamePicking { get; set; } = true;

    public int MinChannelNameLength { get; set; } = 2;

    public int MaxChannelNameLength { get; set; } = 25;

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    protected static Logger Logger { get; } = Svm.Create.Logger(nameof(ChatModule));

    /// <summary>By username in lower case.</summary>
    protected Dictionary<string, ChatUserExtension> ChatUsers { get; } = [];

    /// <summary>By name in lower case.</summary>
    protected Dictionary<string, ChatChannel> Channels { get; } = [];

    public override void Initialize(IServer server)
    {
        Logger.Level = LogLevel;
        server.SetHandler(SvmOpCodes.PickUsername, HandlePickUsername);
        server.SetHandler(SvmOpCodes.JoinChannel, HandleJoinChannel);
        server.SetHandler(SvmOpCodes.LeaveChannel, HandleLeaveChannel);
        server.SetHandler(SvmOpCodes.SetDefaultChannel, HandleSetDefaultChannel);
        server.SetHandler(SvmOpCodes.GetUsersInChannel, HandleGetUsersInChannel);
        server.SetHandler(SvmOpCodes.ChatMessage, HandleSendChatMessage);
        server.SetHandler(SvmOpCodes.GetCurrentChannels, HandeGetCurrentChannels);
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

    /// <summary>Joining the same channels also keeps the default one.</summary>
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

    /// <summary>Null when the name is not allowed for a new channel.</summary>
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
        // A player who logged in under the same name has taken the place.
        if (ChatUsers.GetValueOrDefault(user.Username.ToLowerInvariant()) == user)
            ChatUsers.Remove(user.Username.ToLowerInvariant());
        foreach (var channel in user.CurrentChannels.ToArray())
            channel.RemoveUser(user);
        user.Peer.Disconnected -= OnClientDisconnected;
    }

    protected virtual void OnUserLoggedIn(IUserExtension account)
    {
        // He may have chatted under another name until now.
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
