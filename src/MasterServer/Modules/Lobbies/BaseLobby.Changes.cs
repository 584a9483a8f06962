/*
 * Applies changes to the lobby's properties, controls, ready flags and teams, and broadcasts them
 * to Subscribers. A change typically runs in three steps: check whether it is allowed, store it,
 * then call an On... method that builds the message from the stored state. Storing must therefore
 * come before notifying. Changes of State also arrive here, through OnLobbyStateChange, which
 * resets the ready flags. GenerateLobbyData gives the whole lobby at once, where the broadcasts
 * give single changes.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The changes that members can make to a lobby, and the messages that tell the members about them.</summary>
public partial class BaseLobby
{
    private const string SystemSender = "System";

    // The largest size of the properties of a lobby or member: all names and values together, in characters. It is limited
    // because other players receive them.
    private const int LongestProperties = 16_000;

    /// <summary>
    /// Counted in characters; a message of exactly 1000 still passes.
    /// </summary>
    private const int LongestMessage = 1000;

    /// <summary>
    /// The path for requests by players. It refuses non-members and, in lobbies with game masters,
    /// everyone but the master, and it checks the size before it hands over to the overload without
    /// a setter.
    /// </summary>
    public virtual bool SetProperty(LobbyUserExtension setter, string key, string value)
    {
        if (!Config.AllowPlayersChangeLobbyProperties || GetMember(setter) is not { } member)
            return false;
        return (!Config.EnableGameMasters || member == GameMaster) && HasRoomFor(Properties, key, value)
            && SetProperty(key, value);
    }

    /// <summary>
    /// Makes no check of rights or size, so callers that pass on a player's input must check first.
    /// </summary>
    public virtual bool SetProperty(string key, string value)
    {
        Properties[key] = value;
        OnLobbyPropertyChange(key);
        return true;
    }

    /// <summary>Sets the properties of a new lobby, without notifying the members.</summary>
    public void SetLobbyProperties(Dictionary<string, string> properties)
    {
        foreach (var (key, value) in properties)
            Properties[key] = value;
    }

    /// <summary>Adds a control with which the members choose the value of a property. Its first option is the default.</summary>
    public void AddControl(LobbyPropertyData propertyData) =>
        AddControl(propertyData, propertyData.Options.FirstOrDefault() ?? "");

    /// <summary>
    /// The default overwrites any value that the property already has, and subscribers are told of
    /// it before the control is listed.
    /// </summary>
    public void AddControl(LobbyPropertyData propertyData, string defaultValue)
    {
        SetProperty(propertyData.PropertyKey, defaultValue);
        Controls.Add(propertyData);
    }

    /// <summary>
    /// Ignores a member who is no longer in the lobby. When the last missing member becomes ready,
    /// OnAllPlayersReady may start the game within this call.
    /// </summary>
    public virtual void SetReadyState(LobbyMember member, bool isReady)
    {
        if (!Members.ContainsKey(member.Username))
            return;
        member.IsReady = isReady;
        OnPlayerReadyStatusChange(member);
        if (Members.Values.All(other => other.IsReady))
            OnAllPlayersReady();
    }

    /// <summary>
    /// Returns false, without telling anybody, if the size limit or IsPlayerPropertyChangeable
    /// refuses the value.
    /// </summary>
    public virtual bool SetPlayerProperty(LobbyMember player, string key, string value)
    {
        if (!HasRoomFor(player.Properties, key, value) || !IsPlayerPropertyChangeable(player, key, value))
            return false;
        player.SetProperty(key, value);
        OnPlayerPropertyChange(player, key);
        return true;
    }

    public virtual bool TryJoinTeam(string teamName, LobbyMember member)
    {
        if (!Config.EnableTeamSwitching || member.Team is not { } currentTeam || !Teams.TryGetValue(teamName, out var newTeam))
            return false;
        // The member's own team is exempt, since its count already includes the member. A
        // different team with 5 of 5 places taken refuses; with 4 taken it goes on to AddMember.
        if (newTeam != currentTeam && newTeam.PlayerCount >= newTeam.MaxPlayers)
        {
            SendChatMessage(member, "Team is full", isError: true);
            return false;
        }
        // Joining comes before leaving, so a refusal by the new team leaves the member in the old
        // one. The old team was read beforehand, because member.Team may change here.
        if (!newTeam.AddMember(member))
            return false;
        currentTeam.RemoveMember(member);
        OnPlayerTeamChanged(member, newTeam);
        return true;
    }

    /// <summary>The lobby's properties. While a game runs, the scene is that of the map which is actually played.</summary>
    public virtual Dictionary<string, string> GetPublicProperties(IPeer peer) =>
        Room?.Options.Properties?.TryGetValue(SvmDictKeys.SceneName, out var played) == true
            ? new(Properties) { [SvmDictKeys.SceneName] = played }
            : Properties;

    /// <summary>
    /// Adds the receiver's own username to the common data, or an empty text if the receiver isn't
    /// logged in.
    /// </summary>
    public virtual LobbyDataPacket GenerateLobbyData(LobbyUserExtension user)
    {
        var data = GenerateLobbyData();
        data.CurrentUserUsername = TryGetUsername(user.Peer) ?? "";
        return data;
    }

    /// <summary>
    /// Hands over Properties and Controls themselves rather than copies made here, so the packet
    /// should be sent before the lobby changes further. An empty GameMaster means that there is
    /// none.
    /// </summary>
    public virtual LobbyDataPacket GenerateLobbyData()
    {
        var data = new LobbyDataPacket
        {
            LobbyType = Type,
            GameMaster = GameMaster?.Username ?? "",
            LobbyName = Name,
            LobbyId = Id,
            LobbyProperties = Properties,
            Controls = Controls,
            LobbyState = State,
            MaxPlayers = MaxPlayers,
            EnableTeamSwitching = Config.EnableTeamSwitching,
            EnableReadySystem = Config.EnableReadySystem,
            EnableManualStart = Config.EnableManualStart,
        };
        foreach (var member in Members.Values)
            data.Players.Add(member.Username, GenerateMemberData(member));
        foreach (var team in Teams.Values)
            data.Teams.Add(team.Name, team.GenerateData());
        return data;
    }

    /// <summary>
    /// Only the writer hears that a message is too long. An accepted one goes to all subscribers,
    /// the writer included.
    /// </summary>
    public virtual void HandleChatMessage(LobbyMember member, IIncommingMessage message)
    {
        var text = message.AsString();
        if (text.Length > LongestMessage)
            SendChatMessage(member, "The message is too long", isError: true);
        else
            BroadcastChatMessage(text, isError: false, member.Username);
    }

    public void SendChatMessage(LobbyMember member, string message, bool isError = false, string sender = SystemSender) =>
        member.Extension.Peer.SendMessage(
            SvmOpCodes.LobbyChatMessage, new LobbyChatPacket { Message = message, Sender = sender, IsError = isError });

    public void BroadcastChatMessage(string message, bool isError = false, string sender = SystemSender) =>
        Broadcast(MessageHelper.Create(
            SvmOpCodes.LobbyChatMessage, new LobbyChatPacket { Message = message, Sender = sender, IsError = isError }));

    public void Broadcast(IMessage message) => Broadcast(message, static _ => true);

    /// <summary>
    /// One message object serves all receivers. The set is enumerated directly, so neither the
    /// condition nor the sending may add a subscriber meanwhile.
    /// </summary>
    public void Broadcast(IMessage message, Func<IPeer, bool> condition)
    {
        foreach (var peer in Subscribers.Where(condition))
            peer.SendMessage(message, DeliveryMethod.Reliable);
    }

    /// <summary>
    /// A new key needs a free entry, while a known key may be replaced even when the entries are
    /// full. The old value of the replaced key isn't counted: if all texts total 15,990 characters
    /// and "map" changes from "old" to "desert", the sum is 15,990 - 6 + 9 = 15,993, which fits.
    /// </summary>
    private static bool HasRoomFor(Dictionary<string, string> properties, string key, string value) =>
        (properties.Count < SerializationExtensions.MostEntries || properties.ContainsKey(key))
        && key.Length + value.Length + properties.Where(known => known.Key != key)
            .Sum(known => known.Key.Length + known.Value.Length) <= LongestProperties;

    /// <summary>
    /// Override this to refuse particular properties or values; SetPlayerProperty asks it before
    /// storing.
    /// </summary>
    protected virtual bool IsPlayerPropertyChangeable(LobbyMember member, string key, string value) => true;

    /// <summary>
    /// Used both for the full lobby data and for the notice of a new member, so an override changes
    /// both alike.
    /// </summary>
    protected virtual LobbyMemberData GenerateMemberData(LobbyMember member) => member.GenerateDataPacket();

    /// <summary>
    /// AddPlayer subscribes the new member before this call, so the member's own connection has to
    /// be left out.
    /// </summary>
    protected virtual void OnPlayerAdded(LobbyMember member) =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyMemberJoined, GenerateMemberData(member)), peer =>
            peer != member.Extension.Peer);

    /// <summary>
    /// The key must already be in Properties, or the lookup throws.
    /// </summary>
    protected virtual void OnLobbyPropertyChange(string propertyKey) =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyPropertyChanged, new StringPairPacket
        {
            A = propertyKey,
            B = Properties[propertyKey],
        }));

    protected virtual void OnPlayerPropertyChange(LobbyMember member, string propertyKey) =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyMemberPropertyChanged, new LobbyMemberPropChangePacket
        {
            LobbyId = Id,
            Username = member.Username,
            Property = propertyKey,
            Value = member.GetProperty(propertyKey) ?? "",
        }));

    protected virtual void OnPlayerTeamChanged(LobbyMember member, LobbyTeam newTeam) =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyMemberChangedTeam, new StringPairPacket
        {
            A = member.Username,
            B = newTeam.Name,
        }));

    /// <summary>
    /// The flag travels as the text "True" or "False", which receivers have to parse.
    /// </summary>
    protected virtual void OnPlayerReadyStatusChange(LobbyMember member) =>
        Broadcast(MessageHelper.Create(
            SvmOpCodes.LobbyMemberReadyStatusChange, new StringPairPacket
            {
                A = member.Username,
                B = member.IsReady.ToString(),
            }));

    protected virtual void OnGameMasterChange() =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyMasterChange, GameMaster?.Username ?? ""));

    protected virtual void OnStatusTextChange(string text) =>
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyStatusTextChange, text));

    /// <summary>
    /// Called by the setter of State, only when the value differs. The text is sent first, then the
    /// ready flags, then the state. Going from FailedToStart to Preparations sends no text, as both
    /// share one and the setter of StatusText skips equal values.
    /// </summary>
    protected virtual void OnLobbyStateChange(LobbyState state)
    {
        StatusText = state switch
        {
            // The state Preparations has no text of its own, and shares that of a failed start.
            LobbyState.FailedToStart or LobbyState.Preparations => Refusals.LobbyNotStarted,
            LobbyState.StartingGameServer => "Starting game server",
            LobbyState.GameInProgress => "Game in progress",
            LobbyState.GameOver => "Game is over",
            _ => "Unknown lobby state",
        };
        // Everyone has to confirm again for the next step. This can't trigger OnAllPlayersReady,
        // because the member just reset is not ready.
        foreach (var member in Members.Values.ToArray())
            SetReadyState(member, false);
        // The state is sent as its number, so renumbering LobbyState changes what clients receive.
        Broadcast(MessageHelper.Create(SvmOpCodes.LobbyStateChange, (int)state));
    }
}
