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
    private const float k_secondsToSearch = 6;

    // Every row takes time to build, and strangers can open many games.
    private const int k_mostRows = 100;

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

    public OpenGames Games { get; } = new(asksMaster: true);

    protected override void OnCreated() => Games.Changed += ShowGames;

    protected override void OnEnabled()
    {
        AnalyticsManager.ScreenVisit("Server List");
        m_firstElement = true;
        m_timeOpen = Clock.GameTime;
        foreach (var row in m_ListServer)
            row.Object.Active = false;
        m_txtMsg.Object.Active = true;
        m_SelectOnInput.selectedObject = m_bb_NewRoom.Object;
        m_RefCoAutoRefreshMetch = StartRoutine(Games.Look());
        StartRoutine(NetworkUtil.InitIPAddressAsync());
        // The button for a new game sets this option to true, so it is reset each time the list appears.
        UIPlayNetworkNewRoom.SetGameHostOnly(false);
    }

    protected override void OnDisabled()
    {
        m_RefCoAutoRefreshMetch?.Stop();
        Games.Stop();
    }

    protected override void OnFrame() => m_txtMsg.Phrase = Phrase.Of(
        Clock.HasPassed(m_timeOpen, k_secondsToSearch) ? "Geral.MsgNoMatchFound" : "Geral.MsgMatchSearch");

    private void ShowGames()
    {
        var games = Games.All.Take(k_mostRows).ToList();
        foreach (var row in m_ListServer)
            row.Object.Active = row.Object.Active && games.Exists(row.matchGame.IsSame);
        games.ForEach(UpdateUIServerEntry);
        m_txtMsg.Object.Active = games.Count == 0;
    }

    /// <summary>A player who has given up one game sees at once which others there are.</summary>
    private void OnClickCancelConection() => Games.Ask();

    private void UpdateUIServerEntry(MatchGame game)
    {
        if (m_ListServer.Find(row => row.Object.Active && row.matchGame.IsSame(game)) is { } known)
        {
            known.UpdateMatch(game);
            return;
        }
        var row = m_ListServer.Find(static row => !row.Object.Active);
        if (row is null)
        {
            row = serverEntryPrefab.Make(serverListRect.Object).Require<UIRowServerEntry>();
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
