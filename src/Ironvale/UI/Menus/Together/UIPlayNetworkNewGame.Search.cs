using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

// Shows the search for other players in the place of the buttons.
public sealed partial class UIPlayNetworkNewGame
{
    private const float k_shakeSeconds = 0.5f;

    // Seconds of a search after which the player is offered a match against bots.
    private const float k_patience = 30;

    // The opacity of icons for players who haven't joined yet.
    private const float k_faint = 0.3f;

    private readonly Dictionary<Image, Tween> m_ListAnime = [];
    private readonly HashSet<Image> m_lit = [];

    private ObjectPool<Image> m_playerui = null!;
    private textblink? m_textblink;
    private Routine? m_patience;

    /// <summary>The content during a search: <see cref="m_tx_stateMatchmaker"/> and the icons of the players.</summary>
    public UiRect m_startGameRect { get; set; } = null!;

    /// <summary>The content while there is no search.</summary>
    public UiRect m_ButtonsRect { get; set; } = null!;

    /// <summary>The group with the player's choices, which can't be changed during a search.</summary>
    public UiGroup m_choices { get; set; } = null!;

    /// <summary>The state of the search.</summary>
    public Label m_tx_stateMatchmaker { get; set; } = null!;

    /// <summary>The material of icons for players who haven't joined yet.</summary>
    public Material m_GreyMaterial { get; set; } = null!;

    /// <summary>The template of a player's icon.</summary>
    public Template m_prefabUiNewGamePlayer { get; set; } = null!;

    /// <summary>The pictures of the icons, used in turn.</summary>
    public Texture[] m_playerPictures { get; set; } = [];

    public UiRect m_GridPlayes { get; set; } = null!;

    /// <summary>Shows the state of the search.</summary>
    /// <param name="status">The state of the match.</param>
    /// <param name="total">The size of the match.</param>
    /// <param name="joined">The number of players who have joined.</param>
    /// <param name="error">The reason why the search has ended, or why the next automatic attempt is delayed.</param>
    public void onMatchmakerStateChanged(StatusMatchemakr status, ushort total, ushort joined, string error)
    {
        if (status == StatusMatchemakr.FailedToStart && m_lobbyManager is { IsSearching: false })
        {
            enableCreateMatch();
            OfferBots(Strings.ForPlayer(error), Strings.Close);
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

    /// <summary>
    /// Locks the player's choices while a match is being prepared. With true, the panel also shows the state of the search for
    /// other players; with false there is no search, because this device starts the match itself.
    /// </summary>
    public void onMatchmakerCreateGeme(bool pCustomMatchMaker)
    {
        if (pCustomMatchMaker)
        {
            onMatchmakerStateChanged(StatusMatchemakr.Preparations, GameConsts.k_MaxPlayes, 0, "");
            WindowsManager.Instance!.OnBackAction?.Enqueue(() => m_lobbyManager?.cancelMatchRequest());
            m_patience = StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_patience), static () =>
                OfferBots(Strings.GetValue("PlayNetworkNewGame.Long"), Strings.GetValue("PlayNetworkNewGame.Wait"))));
        }
        activeButtons(isShown: false, pCustomMatchMaker);
        WindowsManager.Instance!.LockTopBar(true);
        m_HorizontalScrollSnap.showHideArrow(false);
        m_HorizontalScrollSnap.scrollerController.Interactable = false;
        m_UIViewGameMods.disableGameMods();
    }

    private void enableCreateMatch()
    {
        m_patience?.Stop();
        activeButtons(isShown: true, isSearching: false);
        WindowsManager.Instance!.LockTopBar(false);
        m_tx_stateMatchmaker.Text = "";
        m_textblink?.stop();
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

    private void MakePlayerIcons()
    {
        var made = 0;
        m_playerui = new ObjectPool<Image>(
            _ =>
            {
                var icon = m_prefabUiNewGamePlayer.Make(m_GridPlayes.Object).Require<Image>();
                // The pool returns the last created icon first, so the order of the children is reversed.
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
