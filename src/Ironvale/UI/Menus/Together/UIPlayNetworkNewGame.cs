using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

/// <summary>
/// The panel for quick matches, which the button Online of the main menu opens. The player chooses a vehicle and a mode. The
/// match begins when it is full, or when no player has joined for a while. Games on the local network are preferred.
/// </summary>
public sealed partial class UIPlayNetworkNewGame : Component
{
    private const float k_toastSeconds = 4;

    private readonly OpenGames m_games = new(asksMaster: false);

    private UiRect m_rectTransform = null!;
    private UISelectOnInput? m_UISelectOnInput;
    private double m_timeOpen;

    /// <summary>The group that hides the panel while the garage or the upgrades cover it.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    public AudioClip? m_SelectVeichicleClip { get; set; }

    /// <summary>The button that joins or creates a match.</summary>
    public Button m_bb_NewRoom { get; set; } = null!;

    /// <summary>The button that immediately starts a battle against bots in the chosen mode.</summary>
    public Button m_bb_bots { get; set; } = null!;

    /// <summary>The button for a match with invited friends. It is hidden if there is no service for invitations.</summary>
    public Button m_bb_Invite { get; set; } = null!;

    public UIViewGameMods m_UIViewGameMods { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static LobbyManager? m_lobbyManager => LobbyManager.Instance;

    // During a search, the vehicle can't be changed.
    private bool IsSearching => !m_HorizontalScrollSnap.scrollerController.Interactable;

    /// <summary>Shows or hides the content. The panel itself stays active while another one covers it.</summary>
    public void ShowPanel(bool pShow)
    {
        m_CanvasGroup.Alpha = pShow ? 1 : 0;
        m_CanvasGroup.TakesPointer = pShow;
    }

    protected override void OnCreated()
    {
        m_rectTransform = Object.Require<UiRect>();
        m_UISelectOnInput = Object.Get<UISelectOnInput>();
        m_repairs = new RepairStand(m_tx_wear, m_tx_RepairTime, m_bb_repair);
        MakePlayerIcons();
        m_bb_NewRoom.Clicked.Add(OnClickStart);
        m_bb_bots.Clicked.Add(OnClickBots);
        m_bb_Invite.Clicked.Add(OnClickInite);
        m_bb_upgrade.Clicked.Add(onClickConfig);
        m_bb_repair.Clicked.Add(OnClickRepair);
        m_bb_upgradeVehicle.Clicked.Add(OnClickUpgradeVehicle);
        m_HorizontalScrollSnap.OnSelectionPageChangedEvent.Add(OnSelectionPageChangedEvent);
        m_HorizontalScrollSnap.OnClickCell.Add(_ => MoveVehicleSelection(1));
        Player.onUnlockVehicle += onUnlockVehicle;
    }

    protected override void OnDestroyed() => PlayerDataManager.Instance?.onUnlockVehicle -= onUnlockVehicle;

    protected override void OnEnabled()
    {
        // New players may open this panel before their first match, when they have no vehicle yet.
        StarterKit.GiveAndTell(Player);
        m_timeOpen = Clock.GameTime;
        LoadVehicles();
        if (!NetworkUtil.hasConnection())
            WindowsManager.Toast(Strings.CheckConnectInternet, k_toastSeconds, ignoreRepeat: true);
        AnalyticsManager.ScreenVisit("ArenaGame");
        Player.onSlotsChange += UpdateGuiSlots;
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        if (m_lobbyManager is { } lobby)
        {
            lobby.startRateRegions();
            lobby.onMatchmakerStateChanged += onMatchmakerStateChanged;
        }
        enableCreateMatch();
        PerformaceManager.Instance?.Pause();
        m_bb_Invite.Object.Active = SocialManager.invitationSuport;
        StartRoutine(m_games.Look());
    }

    protected override void OnDisabled()
    {
        WindowsManager.Instance?.LockTopBar(false);
        m_games.Stop();
        if (m_lobbyManager is { } lobby)
        {
            lobby.onMatchmakerStateChanged -= onMatchmakerStateChanged;
            lobby.stopRateRegions();
        }
        if (PlayerDataManager.Instance is { } player)
        {
            player.onSlotsChange -= UpdateGuiSlots;
            m_chosenBefore = player.SelectedTank;
        }
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        PreviewTanks.DestroyTankPreview(k_KeyPreview);
        m_playerui.PutAllObjects();
        PerformaceManager.Instance?.Resume();
    }

    protected override void OnFrame()
    {
        if (!IsSearching && WindowsManager.Instance?.Topmost == m_rectTransform)
            NavigationControl();
    }
}
