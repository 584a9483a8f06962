using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// Lists the games that the player can join, on the local network and on the internet. A game that isn't reported any more
/// disappears.
/// </summary>
public sealed class UIPlayNetworkServerListPanel : Component
{
    private const float k_discoverySeconds = 0.2f;
    private const float k_secondsToSearch = 6;

    private readonly List<UIRowServerEntry> m_ListServer = [];
    private Routine? m_RefCoAutoRefreshMetch;
    private bool m_firstElement;
    private double m_timeOpen;

    /// <summary>The parent of the rows.</summary>
    public UiRect serverListRect { get; set; } = null!;

    public Template serverEntryPrefab { get; set; } = null!;

    /// <summary>The text that says that a search is running or that it found nothing.</summary>
    public Label m_txtMsg { get; set; } = null!;

    public Button m_bb_NewRoom { get; set; } = null!;

    public UISelectOnInput m_SelectOnInput { get; set; } = null!;

    private bool HasRows => m_ListServer.Exists(static row => row.Object.Active);

    /// <summary>Updates the list with games that the local network or the master server has reported.</summary>
    public void OnMatchList(List<MatchGame> games)
    {
        if (!Object.ActiveInTree)
            return;
        foreach (var game in games)
            UpdateUIServerEntry(game);
        foreach (var row in m_ListServer)
        {
            if (Clock.HasReallyPassed(row.m_LastUpdate, GameConsts.k_TimeToDiscardBroadcast))
                row.Object.Active = false;
        }
        m_txtMsg.Object.Active = !HasRows;
    }

    protected override void OnEnabled()
    {
        AnalyticsManager.ScreenVisit("Server List");
        m_firstElement = true;
        m_timeOpen = Clock.GameTime;
        foreach (var row in m_ListServer)
            row.Object.Active = false;
        m_txtMsg.Object.Active = true;
        m_SelectOnInput.selectedObject = m_bb_NewRoom.Object;
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_discoverySeconds), StartDiscovery));
        StartRoutine(NetworkUtil.InitIPAddressAsync());
        // The button for a new game sets this option to true, so it is reset each time the list appears.
        UIPlayNetworkNewRoom.SetGameHostOnly(false);
    }

    protected override void OnDisabled()
    {
        if (LobbyManager.Instance is not { } lobby)
            return;
        lobby.StopDiscoveryClient();
        lobby.OnDiscoveryChange -= OnMatchList;
    }

    protected override void OnFrame() => m_txtMsg.Phrase = Phrase.Of(
        Clock.HasPassed(m_timeOpen, k_secondsToSearch) ? "Geral.MsgNoMatchFound" : "Geral.MsgMatchSearch");

    private void StartDiscovery()
    {
        if (LobbyManager.Instance is not { } lobby)
            return;
        lobby.StartDiscoveryCliente();
        lobby.OnDiscoveryChange -= OnMatchList;
        lobby.OnDiscoveryChange += OnMatchList;
        m_RefCoAutoRefreshMetch = StartRoutine(Refresh());
    }

    /// <summary>Lists the games immediately after the player has cancelled joining one, and then regularly again.</summary>
    private void OnClickCancelConection()
    {
        m_RefCoAutoRefreshMetch?.Stop();
        if (Object.ActiveInTree)
            m_RefCoAutoRefreshMetch = StartRoutine(Refresh());
    }

    private IEnumerator<Wait?> Refresh()
    {
        while (LobbyManager.Instance is { } lobby)
        {
            lobby.ListMatches(OnMatchList);
            yield return Wait.Seconds(GameConsts.k_autoRefreshTime);
        }
    }

    private void UpdateUIServerEntry(MatchGame game)
    {
        if (m_ListServer.Find(row => row.Object.Active && row.IsFor(game)) is { } known)
        {
            known.UpdateMatch(game);
            known.Object.Active = !game.HasEnded;
            return;
        }
        if (game.HasEnded)
            return;
        var row = m_ListServer.Find(static row => !row.Object.Active);
        if (row is null)
        {
            row = serverEntryPrefab.Original.Copy(serverListRect.Object).Require<UIRowServerEntry>();
            m_ListServer.Add(row);
        }
        row.Object.Active = true;
        row.Populate(game, OnClickCancelConection);
        if (!m_firstElement)
            return;
        m_firstElement = false;
        m_SelectOnInput.objectSelected = false;
        m_SelectOnInput.selectedObject = row.joinButton.Object;
    }
}
