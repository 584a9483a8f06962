using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.UI.Menus;

namespace Ironvale.Online;

/// <summary>The members of the lobby. Each has an entry, which the lobby panel shows.</summary>
public sealed partial class LobbyManager : ILobbyListener
{
    private readonly OrderedDictionary<string, LobbyUserEntry> m_Users = [];

    /// <summary>Creates the entry for a new member. If it is null, entries are created that the player can't see.</summary>
    public Func<LobbyMemberData, LobbyUserEntry>? CreateLobbyUserEntryHandle { get; set; }

    /// <summary>The entries by username.</summary>
    public OrderedDictionary<string, LobbyUserEntry> users => m_Users;

    public int numPlayers { get; private set; }

    public bool AllLocalPlayerReady => m_Users.Values.All(static member => !member.isLocalPlayer || member.readyToBegin);

    public bool AllReady => m_Users.Values.All(static member => member.readyToBegin);

    public bool IsLocalPlayer(string username) => m_JoinedLobby?.Data.CurrentUserUsername == username;

    /// <summary>Creates the entries of all members again with the present <see cref="CreateLobbyUserEntryHandle"/>.</summary>
    public void MakeEntriesAnew()
    {
        foreach (var member in m_Users.Values.Select(static entry => entry.rawData!).ToArray())
            addLobbyUserEntry(member);
    }

    public void Initialize(JoinedLobby lobby)
    {
        Log.Info($"Initialize: LobbyId {lobby.Id}");
        if (m_JoinedLobby != lobby)
            ForgetLobby();
        RemoveAllMembers();
        m_JoinedLobby = lobby;
        m_isLobbyLost = false;
        Svm.Connection.Disconnected -= onConnectionDisconnected;
        Svm.Connection.Disconnected += onConnectionDisconnected;
        foreach (var member in lobby.Members.Values.Take(GameConsts.k_MaxPlayes).ToArray())
            addLobbyUserEntry(member);
        OnPlayersNumberModified(m_Users.Count);
        foreach (var (key, value) in lobby.Properties)
            OnLobbyPropertyChanged(key, value);
        var settings = GameSettings.Instance!;
        settings.updateMathGame(settings.currentMatchGame with { _networkId = unchecked((ulong)lobby.Id) });
        if (IsHosting)
            StartDiscoveryServer(settings.currentMatchGame);
    }

    public void OnMemberJoined(LobbyMemberData member)
    {
        Log.Info($"OnMemberJoined:{member.Username}");
        // The host of a game on the local network may report anybody, as often as he likes.
        if (m_Users.ContainsKey(member.Username) || m_Users.Count >= GameConsts.k_MaxPlayes)
            return;
        addLobbyUserEntry(member);
        OnPlayersNumberModified(1);
    }

    public void OnMemberLeft(LobbyMemberData member)
    {
        Log.Info($"LobbyManager.OnMemberLeft:{member.Username}");
        if (!m_Users.Remove(member.Username, out var entry))
            return;
        OnPlayersNumberModified(-1);
        Remove(entry);
    }

    public void OnMemberPropertyChanged(LobbyMemberData member, string property, string value)
    {
        if (!m_Users.TryGetValue(member.Username, out var entry))
            return;
        entry.rawData = member;
        // The master server's repetition of this player's own changes arrives late, and the player may have made newer ones.
        if (!entry.isLocalPlayer)
            entry.SetProperty(property, value);
    }

    public void OnMemberReadyStatusChanged(LobbyMemberData member, bool isReady)
    {
        Log.Info($"OnMemberReadyStatusChanged: {member.Username} ready {isReady}");
        if (!m_Users.TryGetValue(member.Username, out var entry))
            return;
        entry.rawData = member;
        entry.OnClientReady(isReady);
    }

    public void OnMasterChanged(string masterUsername)
    {
        if (m_Users.TryGetValue(masterUsername, out var entry))
            entry.isMaster = true;
    }

    public void OnMemberTeamChanged(LobbyMemberData member, LobbyTeamData team) { }

    private void addLobbyUserEntry(LobbyMemberData member)
    {
        if (m_Users.Remove(member.Username, out var former))
            Remove(former);
        var lobby = m_JoinedLobby!;
        var entry = CreateMemberView(member, lobby.Data);
        m_Users.Add(member.Username, entry);
        // A player who comes back from a match isn't ready for the next one yet.
        if (entry is { isLocalPlayer: true, readyToBegin: true })
            lobby.SetReadyStatus(false, (_, _) => Welcome(entry));
        else
            Welcome(entry);
    }

    private LobbyUserEntry CreateMemberView(LobbyMemberData member, LobbyDataPacket lobby)
    {
        var entry = CreateLobbyUserEntryHandle?.Invoke(member) ?? MakePlainEntry(member.Username);
        entry.rawData = member;
        entry.isMaster = member.Username == lobby.GameMaster;
        entry.isLocalPlayer = member.Username == lobby.CurrentUserUsername;
        entry.SetPropertys(member.Properties);
        return entry;
    }

    private LobbyUserEntry MakePlainEntry(string username) => new SceneObject(username, Object).Add<LobbyUserEntry>();

    private static void Welcome(LobbyUserEntry entry)
    {
        if (!entry.IsAlive())
            return;
        if (entry.isLocalPlayer)
            entry.OnStartLocalPlayer();
        entry.OnClientEnterLobby();
        UIPlayNetworkLobbyPlayers.Instance?.AddPlayer(entry);
    }

    private void RemoveAllMembers()
    {
        numPlayers -= m_Users.Count;
        foreach (var entry in m_Users.Values)
            Remove(entry);
        m_Users.Clear();
    }

    private static void Remove(LobbyUserEntry entry)
    {
        UIPlayNetworkLobbyPlayers.Instance?.RemovePlayer(entry);
        entry.Object.Destroy();
    }

    /// <summary>
    /// Updates the number of players in the game's description. Zero is written only if the description says that the game has a
    /// server of its own.
    /// </summary>
    private void OnPlayersNumberModified(int change)
    {
        numPlayers += change;
        var settings = GameSettings.Instance!;
        if (settings.currentMatchGame.CurrentSize == numPlayers
            || (numPlayers == 0 && !settings.currentMatchGame.IsExclusiverServer))
            return;
        settings.updateCurrentSize(numPlayers);
        UpdateServerDiscovery(settings.currentMatchGame);
    }
}
