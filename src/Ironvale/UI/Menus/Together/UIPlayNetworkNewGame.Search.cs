using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

// The search for others, which takes the place of the buttons.
public sealed partial class UIPlayNetworkNewGame
{
    private const float k_shakeSeconds = 0.5f;

    // Of players who aren't there yet.
    private const float k_faint = 0.3f;

    private readonly Dictionary<Image, Tween> m_ListAnime = [];
    private readonly HashSet<Image> m_lit = [];

    private ObjectPool<Image> m_playerui = null!;
    private textblink? m_textblink;
    private bool m_matchCanceled;

    /// <summary>What is shown during a search: <see cref="m_tx_stateMatchmaker"/> and the players.</summary>
    public UiRect m_startGameRect { get; set; } = null!;

    /// <summary>What is shown otherwise.</summary>
    public UiRect m_ButtonsRect { get; set; } = null!;

    /// <summary>All that the player has chosen, which stays as it is during a search.</summary>
    public UiGroup m_choices { get; set; } = null!;

    /// <summary>How far the search has come.</summary>
    public Label m_tx_stateMatchmaker { get; set; } = null!;

    /// <summary>Of players who aren't there yet.</summary>
    public Material m_GreyMaterial { get; set; } = null!;

    /// <summary>Stands for one player.</summary>
    public Template m_prefabUiNewGamePlayer { get; set; } = null!;

    /// <summary>Their pictures, one after another.</summary>
    public Texture[] m_playerPictures { get; set; } = [];

    public UiRect m_GridPlayes { get; set; } = null!;

    /// <summary>Hears how the search goes.</summary>
    /// <param name="status">How far it has come.</param>
    /// <param name="total">The match's size.</param>
    /// <param name="joined">How many players are there.</param>
    /// <param name="error">Why the search has ended, or why the next attempt, which follows by itself, has to wait.</param>
    public void onMatchmakerStateChanged(StatusMatchemakr status, ushort total, ushort joined, string error)
    {
        if (status == StatusMatchemakr.FailedToStart && m_lobbyManager is { IsSearching: false })
        {
            enableCreateMatch();
            WindowsManager.Instance!.DisplayErroMessage(error);
            return;
        }
        var text = LobbyManager.Describe(status, error);
        if (m_tx_stateMatchmaker.Text != text)
        {
            m_textblink ??= m_tx_stateMatchmaker.Object.Get<textblink>();
            if (status is StatusMatchemakr.StartingGameServer or StatusMatchemakr.FailedToStart)
                m_textblink?.stop();
            m_tx_stateMatchmaker.Text = text;
        }
        showPanelPlayes((int)status >= 1 ? total : joined, total);
    }

    /// <summary>Shows the panel as it is during a search.</summary>
    public void onMatchmakerCreateGeme(bool pCustomMatchMaker)
    {
        if (pCustomMatchMaker)
        {
            onMatchmakerStateChanged(StatusMatchemakr.Preparations, GameConsts.k_MaxPlayes, 0, "");
            WindowsManager.Instance!.OnBackAction?.Enqueue(cancelMatch);
        }
        activeButtons(isShown: false, pCustomMatchMaker);
        WindowsManager.Instance!.LockTopBar(true);
        m_enableJoyNavigation = false;
        m_HorizontalScrollSnap.showHideArrow(false);
        m_HorizontalScrollSnap.scrollerController.Interactable = false;
        m_UIViewGameMods.disableGameMods();
    }

    private void enableCreateMatch()
    {
        activeButtons(isShown: true, isSearching: false);
        WindowsManager.Instance!.LockTopBar(false);
        m_tx_stateMatchmaker.Text = "";
        m_textblink?.stop();
        m_enableJoyNavigation = true;
        m_HorizontalScrollSnap.showHideArrow(m_HorizontalScrollSnap.GetCellData().Count > 1);
        m_HorizontalScrollSnap.scrollerController.Interactable = true;
        m_UIViewGameMods.enableGameMods();
        WindowsManager.Instance!.GetBackAction(m_rectTransform)?.Clear();
    }

    private void activeButtons(bool isShown, bool isSearching)
    {
        m_ButtonsRect.Object.Active = isShown;
        m_startGameRect.Object.Active = isSearching;
        m_choices.Interactable = isShown;
    }

    private void cancelMatch()
    {
        m_matchCanceled = true;
        m_lobbyManager?.cancelMatchRequest();
    }

    /// <summary>A request that was answered after the player had given up is cancelled once more.</summary>
    private void onRequestMatch()
    {
        if (m_matchCanceled)
            cancelMatch();
    }

    private void MakePlayerIcons()
    {
        var made = 0;
        m_playerui = new ObjectPool<Image>(
            _ =>
            {
                var icon = m_prefabUiNewGamePlayer.Original.Copy(m_GridPlayes.Object).Require<Image>();
                // The one that was made last is taken first.
                icon.Object.SiblingIndex = 0;
                icon.Object.Active = false;
                icon.Texture = m_playerPictures[made++ % m_playerPictures.Length];
                icon.Material = m_GreyMaterial;
                icon.Color = Color.White.WithAlpha(k_faint);
                return icon;
            },
            static icon => icon.Object.Active = false,
            GameConsts.k_MaxPlayes);
    }

    private void showPanelPlayes(int joined, int total)
    {
        total = Math.Min(total, GameConsts.k_MaxPlayes);
        var icons = m_playerui.objectsInUse;
        for (var i = icons.Length - 1; i >= total; i--)
            m_playerui.PutObject(icons[i]);
        for (var i = 0; i < total; i++)
        {
            var icon = i < icons.Length ? icons[i] : m_playerui.GetObject();
            icon.Object.Active = true;
            var isLit = i < joined;
            if (isLit ? m_lit.Add(icon) : m_lit.Remove(icon))
                ChangeMaterial(icon, isLit ? null : m_GreyMaterial);
        }
    }

    private void ChangeMaterial(Image icon, Material? material)
    {
        icon.Material = material;
        icon.Color = Color.White.WithAlpha(material is null ? 1 : k_faint);
        if (m_ListAnime.TryGetValue(icon, out var shake))
        {
            shake.Restart();
            return;
        }
        shake = Tween.Of(icon).ShakeScale(icon.Object, 1, k_shakeSeconds);
        m_ListAnime[icon] = shake;
        shake.Play();
    }
}
