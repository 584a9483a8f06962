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
/// Quick play: a vehicle, a mode, and a match as soon as there are others. A game on the local network comes first, since its
/// players wait next door.
/// </summary>
public sealed partial class UIPlayNetworkNewGame : Component
{
    private const float k_toastSeconds = 4;
    private const float k_discoverySeconds = 0.2f;

    private UiRect m_rectTransform = null!;
    private UISelectOnInput? m_UISelectOnInput;
    private double m_timeOpen;

    // Off while another panel lies over this one, and during a search.
    private bool m_enableJoyNavigation;

    /// <summary>Hides the whole panel while the garage or the upgrades lie over it.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    public AudioClip? m_SelectVeichicleClip { get; set; }

    public AudioClip? m_FailBayVeichicleClip { get; set; }

    /// <summary>Joins or creates a match.</summary>
    public Button m_bb_NewRoom { get; set; } = null!;

    /// <summary>Plays with friends whom the player chooses; hidden where there is no service that brings them together.</summary>
    public Button m_bb_Invite { get; set; } = null!;

    public UIViewGameMods m_UIViewGameMods { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static LobbyManager? m_lobbyManager => LobbyManager.Instance;

    /// <summary>It stays the current panel below the one that lies over it.</summary>
    public void ShowPanel(bool pShow)
    {
        m_enableJoyNavigation = pShow;
        m_CanvasGroup.Alpha = pShow ? 1 : 0;
        m_CanvasGroup.TakesPointer = pShow;
    }

    protected override void OnCreated()
    {
        m_rectTransform = Object.Require<UiRect>();
        m_UISelectOnInput = Object.Get<UISelectOnInput>();
        m_repairs = new RepairStand(m_SliderDurability, m_tx_RepairTime, m_bb_repair);
        MakePlayerIcons();
        m_bb_NewRoom.Clicked.Add(OnClickStart);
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
        // New players may come here before their first battle, and have no vehicle yet.
        StarterKit.GiveAndTell(Player);
        m_timeOpen = Clock.GameTime;
        m_LanMatches.Clear();
        m_bb_Invite.Object.Active = SocialManager.invitationSuport;
        LoadVehicles();
        if (!NetworkUtil.hasConnection())
            WindowsManager.Toast(Strings.CheckConnectInternet, k_toastSeconds, ignoreRepeat: true);
        AnalyticsManager.ScreenVisit("ArenaGame");
        Player.onSlotsChange += UpdateGuiSlots;
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        m_matchCanceled = false;
        if (m_lobbyManager is { } lobby)
        {
            lobby.startRateRegions();
            lobby.onMatchmakerStateChanged += onMatchmakerStateChanged;
        }
        enableCreateMatch();
        PerformaceManager.Instance?.Pause();
        // Right after a match the network may still be busy with ending it.
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_discoverySeconds), StartDiscovery));
    }

    protected override void OnDisabled()
    {
        WindowsManager.Instance?.LockTopBar(false);
        if (m_lobbyManager is { } lobby)
        {
            lobby.StopDiscoveryClient();
            lobby.OnDiscoveryChange -= OnMatchList;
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
        if (m_enableJoyNavigation && WindowsManager.Instance?.currentPanel == m_rectTransform)
            NavigationControl();
    }

    private void StartDiscovery()
    {
        if (m_lobbyManager is not { } lobby)
            return;
        lobby.StartDiscoveryCliente();
        lobby.OnDiscoveryChange -= OnMatchList;
        lobby.OnDiscoveryChange += OnMatchList;
    }
}
