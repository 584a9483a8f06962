using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

/// <summary>
/// The panel for a game with chosen mode, size, rank and network. The button Friends of the main menu opens it, and so do the
/// buttons for hosting a game. Unless the player wants to host, the player joins a fitting game of another player if there is
/// one, so that friends who make the same choices get into the same game.
/// </summary>
public sealed partial class UIPlayNetworkNewRoom : Component
{
    private const int k_fewestPlayers = 2;
    private const float k_toastSeconds = 4;
    private const float k_stepDelay = 0.1f;

    private static bool s_InternetGame = true;
    private static bool s_OnlyHostGame;

    private UiRect m_RectTransform = null!;
    private UISelectOnInput m_UISelectOnInput = null!;
    private double m_timeOpen;

    // The default name of the room, which is used until the player writes another one.
    private string m_proposedName = "";

    static UIPlayNetworkNewRoom() => GameLoop.Resetting += static () =>
    {
        s_InternetGame = true;
        s_OnlyHostGame = false;
    };

    public UIViewGameMods m_UIViewGameMods { get; set; } = null!;

    public Label m_title { get; set; } = null!;

    /// <summary>The field for the room's name. Its row is shown only to players who host a game.</summary>
    public InputField m_in_room { get; set; } = null!;

    /// <summary>The greatest number of players.</summary>
    public Dropdown m_in_playes { get; set; } = null!;

    /// <summary>The lowest rank of players who can join.</summary>
    public Dropdown m_dd_image { get; set; } = null!;

    public Toggle m_LocalNetwork { get; set; } = null!;

    /// <summary>The text that explains how friends get into the same game.</summary>
    public Label m_about { get; set; } = null!;

    /// <summary>The button that joins or creates a game.</summary>
    public Button m_bb_NewRoom { get; set; } = null!;

    /// <summary>
    /// The button for a game with invited friends over the internet. It is hidden if there is no service for invitations.
    /// </summary>
    public Button m_bb_Invite { get; set; } = null!;

    /// <summary>The button that opens the list of games; null if the panel has no such button.</summary>
    public Button? m_bb_Advanced { get; set; }

    private int MostPlayers => k_fewestPlayers + m_in_playes.Index;

    private int LowestRank => m_dd_image.Index + 1;

    /// <summary>Sets whether the next game runs over the internet. When the panel is closed, the value returns to true.</summary>
    public static void SetGameNetworkType(bool pInternet) => s_InternetGame = pInternet;

    /// <summary>Sets whether the player only wants to host, and not to join another game.</summary>
    public static void SetGameHostOnly(bool pHOstOnly) => s_OnlyHostGame = pHOstOnly;

    protected override void OnCreated()
    {
        m_RectTransform = Object.Require<UiRect>();
        m_UISelectOnInput = Object.Require<UISelectOnInput>();
        m_LocalNetwork.Changed.Add(OnLolcalNetworkValueChange);
        m_bb_NewRoom.Clicked.Add(OnClickStart);
        m_bb_Invite.Clicked.Add(OnClickInite);
        m_in_playes.Options =
        [
            .. Enumerable.Range(k_fewestPlayers, GameConsts.k_MaxPlayes - k_fewestPlayers + 1)
                .Select(static players => new DropdownOption(players.ToString(Strings.cultureInfo))),
        ];
        m_in_playes.Index = GameConsts.k_MaxPlayes;
    }

    protected override void OnEnabled()
    {
        m_timeOpen = Clock.GameTime;
        LoadPatents();
        if (m_in_room.Text.Length == 0 || m_in_room.Text == m_proposedName)
            m_in_room.Text = m_proposedName =
                Strings.GetValue("PlayNetworkNewRoomPanel.tx_room").Replace(":", "", StringComparison.Ordinal);
        // When the player comes back to the panel, the choice of the network is kept.
        if (WindowsManager.Instance is { IsComingBack: true })
            s_InternetGame = !m_LocalNetwork.IsOn;
        var sound = m_LocalNetwork.Object.Get<ToggleHide>();
        sound?.SoundEnabled(false);
        m_LocalNetwork.IsOn = !s_InternetGame;
        sound?.SoundEnabled(true);
        ShowHideInvite();
        if (!NetworkUtil.hasConnection())
            WindowsManager.Toast(Strings.CheckConnectInternet, k_toastSeconds, ignoreRepeat: true);
        AnalyticsManager.ScreenVisit("ArenaGame");
        LobbyManager.Instance?.startRateRegions();
        m_in_room.Object.Parent!.Active = s_OnlyHostGame;
        m_bb_Advanced?.Object.Active = !s_OnlyHostGame;
        m_about.Object.Active = !s_OnlyHostGame;
        m_title.Phrase = Phrase.Of(s_OnlyHostGame ? "NetworkPanel.title" : "MainPanel.bb_friends");
        // A gamepad has a button that starts the game wherever the focus is, so the focus begins at a setting.
        m_UISelectOnInput.selectedObject = !MyInputManager.s_InputMod ? m_bb_NewRoom.Object
            : s_OnlyHostGame ? m_UIViewGameMods.Object
            : m_in_playes.Object;
        if (!s_OnlyHostGame)
            StartRoutine(m_games.Look());
    }

    protected override void OnDisabled()
    {
        s_InternetGame = true;
        m_games.Stop();
        LobbyManager.Instance?.stopRateRegions();
    }

    protected override void OnFrame()
    {
        if (WindowsManager.Instance?.currentPanel != m_RectTransform)
            return;
        if (Focus.Current == m_in_room.Object
            && (Keyboard.WasPressed(Key.Enter) || UiInput.Actions.Move is { Down.WasPressed: true }))
            KvQueueRunner.ExecuteAfterTime(k_stepDelay, () => Focus.Set(m_in_playes.Object));
        m_UIViewGameMods.NavigationControl();
    }

    /// <summary>Lists the ranks up to the player's own.</summary>
    private void LoadPatents() => m_dd_image.Options =
    [
        .. UpgradeLibrary.patents.Take(PlayerDataManager.Instance!.Level)
            .Select(static (badge, i) => new DropdownOption(Strings.GetPatent(i + 1), badge)),
    ];

    private void OnLolcalNetworkValueChange(bool pValue)
    {
        s_InternetGame = !pValue;
        ShowHideInvite();
    }

    private void ShowHideInvite() => m_bb_Invite.Object.Active = s_InternetGame && SocialManager.invitationSuport;
}
