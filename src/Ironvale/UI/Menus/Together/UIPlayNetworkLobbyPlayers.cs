using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// The lobby, where players get ready for a common match: one row for each member, and the map on which they agree. The members'
/// rows live as long as they are in the lobby, also while it isn't shown.
/// </summary>
public sealed partial class UIPlayNetworkLobbyPlayers : Singleton<UIPlayNetworkLobbyPlayers>
{
    private const float k_secondsUntilNotices = 0.5f;
    private const float k_secondsUntilProbe = 1;
    private const float k_toastSeconds = 4;
    private const float k_scrollSeconds = 0.3f;

    private readonly List<UIRowLobbyUserEntry> m_players = [];

    // They are announced when their names have come.
    private readonly List<UIRowLobbyUserEntry> m_newcomers = [];

    private UiRect m_thisPanel = null!;
    private bool m_enableNotify;

    /// <summary>The row of this device's player, with all that the player can change.</summary>
    public Template m_OwnRow { get; set; } = null!;

    /// <summary>The row of any other member.</summary>
    public Template m_OtherRow { get; set; } = null!;

    public ScrollView m_list { get; set; } = null!;

    /// <summary>Hides the whole panel while the garage lies over it.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    /// <summary>Opens the garage for the player's vehicle.</summary>
    public Button m_bbUpgrade { get; set; } = null!;

    /// <summary>This device's player is about to give himself a name.</summary>
    public bool IsWritingName => OwnRow?.IsWriting() == true;

    private static LobbyManager? Lobby => LobbyManager.Instance;

    private UIRowLobbyUserEntry? OwnRow => m_players.Find(static row => row.isLocalPlayer);

    /// <summary>Called for each new member, with the row that was made for it.</summary>
    public void AddPlayer(LobbyUserEntry player)
    {
        if (player is not UIRowLobbyUserEntry row || m_players.Contains(row))
            return;
        m_players.Add(row);
        // The player's own row comes first, also when the player came last.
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

    /// <summary>Called when a member has left; the row is destroyed afterwards.</summary>
    public void RemovePlayer(LobbyUserEntry player)
    {
        if (player is not UIRowLobbyUserEntry row || !m_players.Remove(row))
            return;
        // When this device's player leaves, all rows go at once, and no message is due.
        if (!m_newcomers.Remove(row) && Lobby?.users.ContainsValue(row) != true)
            Notify("Geral.PlayerLeaveGame", row);
    }

    /// <summary>It stays the current panel below the garage.</summary>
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
        // Players who joined a running match see the lobby only after it. Over a match the panel only offers vehicles.
        if (WindowsManager.Instance is { inGameScene: false, OnBackAction: { } back } && !back.Contains(lobby.exitSvmLobby))
            back.Enqueue(lobby.exitSvmLobby);
        // After joining a running match the members have no rows yet.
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
        if (WindowsManager.Instance?.currentPanel == m_thisPanel)
            ReadMapInput(InputDevices.Active);
    }

    private UIRowLobbyUserEntry CreateMemberView(LobbyMemberData member)
    {
        var template = Lobby!.IsLocalPlayer(member.Username) ? m_OwnRow : m_OtherRow;
        return template.Original.Copy(m_list.Content!.Object).Require<UIRowLobbyUserEntry>();
    }

    /// <summary>A lobby that has ended meanwhile leads back.</summary>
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

    /// <summary>False for a member without a name yet.</summary>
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
