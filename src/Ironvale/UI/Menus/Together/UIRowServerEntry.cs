using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Menus;

/// <summary>The row of a game that the player can join.</summary>
public sealed class UIRowServerEntry : Component
{
    private MatchGame m_MatchGame;
    private Action? m_onCancel;

    // The address that was asked for its ping last. Strangers write it, so that of a game is asked only once.
    private string m_asked = "";

    public Label m_TextRoom { get; set; } = null!;

    /// <summary>The game's mode and map.</summary>
    public Label m_TextMode { get; set; } = null!;

    public Label m_TextPlayer { get; set; } = null!;

    public Label m_TextPing { get; set; } = null!;

    public Image m_ImgScene { get; set; } = null!;

    /// <summary>The badge of the rank that players need.</summary>
    public Image m_ImgPatent { get; set; } = null!;

    public Button m_joinButton { get; set; } = null!;

    public Button joinButton => m_joinButton;

    public MatchGame matchGame => m_MatchGame;

    /// <param name="pMatch">The game.</param>
    /// <param name="pCancelAction">Called when the player cancels joining the game.</param>
    public void Populate(MatchGame pMatch, Action? pCancelAction)
    {
        m_onCancel = pCancelAction;
        // Quick matches have no name.
        if (string.IsNullOrEmpty(pMatch.Name))
            m_TextRoom.Phrase = Phrase.Of("ServerListPanel.quick");
        else
            m_TextRoom.Text = pMatch.Name;
        Show(pMatch);
    }

    /// <summary>Shows a newer description of the same game.</summary>
    public void UpdateMatch(MatchGame pMatch) => Show(pMatch);

    protected override void OnCreated() =>
        m_joinButton.Clicked.Add(() => LobbyManager.Instance!.Join(m_MatchGame, m_onCancel));

    private void Show(MatchGame game)
    {
        m_MatchGame = game;
        var settings = GameSettings.Instance!;
        var map = settings.multiPlayerMapList.FindByScene(game.Scene);
        var mode = settings.modeList.modes.ElementAtOrDefault(game.ModeIndex);
        m_TextMode.Text = $"{mode?.Name ?? "-"}  ·  {map?.name ?? "-"}";
        // If the map isn't chosen yet, the picture of the mode is shown.
        m_ImgScene.Texture = map?.texture ?? mode?.texture;
        m_ImgScene.Enabled = m_ImgScene.Texture is not null;
        m_ImgPatent.Texture = UpgradeLibrary.patents.ElementAtOrDefault(game.Patent - 1);
        m_ImgPatent.Enabled = m_ImgPatent.Texture is not null;
        m_TextPlayer.Text = $"{game.CurrentSize}/{game.MaxSize}";
        // Another version of the game may have modes that this one doesn't know.
        m_joinButton.Interactable = mode is not null && game.CurrentSize < game.MaxSize
            && game.Patent <= PlayerDataManager.Instance!.Level;
        ShowPing(game.NetworkAddress);
    }

    private void ShowPing(string address)
    {
        m_TextPing.Text = "";
        if (string.IsNullOrEmpty(address))
            return;
        if (NetworkUtil.PingTest.s_pingResults.TryGetValue(address, out var ping))
            m_TextPing.Text = $"{ping.time}ms";
        else if (address != m_asked)
            NetworkUtil.PingTest.ping(m_asked = address);
    }
}
