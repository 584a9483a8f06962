using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// The lobby, where players get ready for a match: a row for each member, and the map on which all of them will play. The rows
/// stay while the panel is hidden.
/// </summary>
public sealed partial class UIPlayNetworkLobbyPlayers : Singleton<UIPlayNetworkLobbyPlayers>
{
    private const float k_secondsUntilNotices = 0.5f;
    private const float k_secondsUntilProbe = 1;
    private const float k_toastSeconds = 4;
    private const float k_scrollSeconds = 0.3f;

    private readonly List<UIRowLobbyUserEntry> m_players = [];

    // New members who are announced as soon as their names are known.
    private readonly List<UIRowLobbyUserEntry> m_newcomers = [];

    private UiRect m_thisPanel = null!;
    private bool m_enableNotify;

    /// <summary>The template of this device's player's row, which has all controls.</summary>
    public Template m_OwnRow { get; set; } = null!;

    /// <summary>The template of the other members' rows.</summary>
    public Template m_OtherRow { get; set; } = null!;

    public ScrollView m_list { get; set; } = null!;

    /// <summary>The group that hides the panel while the garage covers it.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    /// <summary>The button that opens the garage for the player's vehicle.</summary>
    public Button m_bbUpgrade { get; set; } = null!;

    /// <summary>The hint for a player who is waiting for friends, or who hasn't chosen a name yet.</summary>
    public Label m_about { get; set; } = null!;

    /// <summary>Whether this device's player is writing a name now.</summary>
    public bool IsWritingName => OwnRow?.IsWriting() == true;

    private static LobbyManager? Lobby => LobbyManager.Instance;

    private UIRowLobbyUserEntry? OwnRow => m_players.Find(static row => row.isLocalPlayer);

    /// <summary>Adds the row of a new member.</summary>
    public void AddPlayer(LobbyUserEntry player)
    {
        if (player is not UIRowLobbyUserEntry row || m_players.Contains(row))
            return;
        m_players.Add(row);
        // The player's own row is always the first one.
        if (row.isLocalPlayer)
        {
            row.Object.SiblingIndex = 0;
            var (ready, name) = (row.m_bbJoin!, row.m_nameField!);
            ready.Navigation = new Navigation(NavigationMode.Explicit, Down: m_bbUpgrade);
            name.Navigation = new Navigation(NavigationMode.Explicit, Down: ready, Right: m_map);
            m_map.Navigation = new Navigation(NavigationMode.Explicit, Up: name, Left: ready, Down: m_bbUpgrade);
            FocusOwnRow();
        }
        if (m_enableNotify)
            m_newcomers.Add(row);
    }

    /// <summary>Removes the row of a member who has left. The caller destroys it.</summary>
    public void RemovePlayer(LobbyUserEntry player)
    {
        if (player is not UIRowLobbyUserEntry row || !m_players.Remove(row))
            return;
        // There is no message about a member who was never announced. There is none either when this device's player leaves:
        // then all rows are removed while the lobby manager still lists their members.
        if (!m_newcomers.Remove(row) && Lobby?.users.ContainsValue(row) != true)
            Notify("Geral.PlayerLeaveGame", row);
    }

    /// <summary>Hides the content while the garage covers the panel, and shows it again afterwards.</summary>
    public void ShowPanel(bool show)
    {
        m_CanvasGroup.Alpha = show ? 1 : 0;
        m_CanvasGroup.TakesPointer = show;
        foreach (var row in m_players)
            row.EnableJoystick(show);
    }

    public void focusPlayer(UIRowLobbyUserEntry row) =>
        m_list.UpdateVerticalScrollPositionBottomAling(row.Object.Require<UiRect>(), k_scrollSeconds);

    protected override void OnCreated()
    {
        base.OnCreated();
        m_thisPanel = Object.Require<UiRect>();
        m_bbUpgrade.Clicked.Add(() => OwnRow?.onClickConfig());
        m_HSSnapScenes.OnSelectionPageChangedEvent.Add(OnSelectionPageChangedEvent);
    }

    protected override void OnEnabled()
    {
        m_enableNotify = false;
        m_joinPreGame = false;
        WindowsManager.Instance?.LockTopBar(true);
        if (m_SceneList.Count == 0)
            m_SceneList = GameSettings.Instance?.multiPlayerMapList.itemList.FindAll(static map => map.enabled) ?? [];
        Lobby?.onPropertyLobbyChanged += OnLobbyPropertyChanged;
        TimeEventManager.addListener(GameConsts.k_EVENT_LOBBY_STATE, onChangeLobbyState);
        TimeEventManager.addListener(GameConsts.k_EVENT_START_GAME, onTryStartGameEnd);
        EnableMaps(Lobby is null or { lobbyState: LobbyState.Preparations });
        StartRoutine(CoroutineUtil.CoExecuteAction((Wait?)null, ShowMap));
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_secondsUntilNotices), () => m_enableNotify = true));
        AnalyticsManager.ScreenVisit("lobby");
        FocusOwnRow();
        if (Lobby is not { } lobby)
            return;
        lobby.CreateLobbyUserEntryHandle = CreateMemberView;
        // During a match the panel is used only to choose a vehicle, and going back must not leave the lobby.
        if (WindowsManager.Instance is { inGameScene: false, OnBackAction: { } back } && !back.Contains(lobby.exitSvmLobby))
            back.Enqueue(lobby.exitSvmLobby);
        // Members who were known before the panel was opened have entries without rows, so all entries are made again.
        if (lobby.users.Values.Any(static member => member is not UIRowLobbyUserEntry))
            lobby.MakeEntriesAnew();
        KvQueueRunner.ExecuteAfterTime(k_secondsUntilProbe, Probe);
    }

    protected override void OnDisabled()
    {
        m_enableNotify = false;
        m_openChoice = null;
        m_newcomers.Clear();
        WindowsManager.Instance?.LockTopBar(false);
        KvQueueRunner.OnTick -= onTick;
        Lobby?.onPropertyLobbyChanged -= OnLobbyPropertyChanged;
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_LOBBY_STATE, onChangeLobbyState);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_START_GAME, onTryStartGameEnd);
    }

    protected override void OnFrame()
    {
        m_newcomers.RemoveAll(Announce);
        JoinRunningMatch();
        m_about.Phrase = UIRowLobbyUserEntry.IsWaitingForFriends ? Phrase.Of("LobbyPanel.alone")
            : OwnRow is { readyToBegin: false } own
                && own.playerName.StartsWith(DataStoreItem.defaultName, StringComparison.Ordinal)
                ? Phrase.Of("LobbyPanel.nameless")
            : "";
        if (WindowsManager.Instance?.currentPanel == m_thisPanel)
            ReadMapInput(InputDevices.Active);
    }

    private UIRowLobbyUserEntry CreateMemberView(LobbyMemberData member)
    {
        var template = Lobby!.IsLocalPlayer(member.Username) ? m_OwnRow : m_OtherRow;
        return template.Make(m_list.Content!.Object).Require<UIRowLobbyUserEntry>();
    }

    /// <summary>Closes the panel if the lobby has ended meanwhile.</summary>
    private void Probe() => Lobby?.LobbyIsValid((isValid, _) =>
    {
        if (!isValid && WindowsManager.Instance is { } windows && windows.currentPanel == m_thisPanel)
            windows.GoBackWindow();
    });

    private void FocusOwnRow()
    {
        if (OwnRow is not { m_bbJoin: { } ready } own)
            return;
        Object.Get<UISelectOnInput>()?.selectedObject = ready.Object;
        if (Object.ActiveInTree)
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, () => focusPlayer(own)));
    }

    /// <summary>Announces a new member. Returns false if the member's name isn't known yet.</summary>
    private bool Announce(UIRowLobbyUserEntry row)
    {
        if (row.playerName.Length == 0)
            return false;
        Notify("Geral.PlayerEnterGame", row);
        return true;
    }

    private void Notify(string text, UIRowLobbyUserEntry row)
    {
        if (m_enableNotify)
            WindowsManager.Toast(Strings.GetValue(text, Strings.NameOf(row.playerName)), k_toastSeconds, ignoreRepeat: true);
    }
}
