using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// The row of a member in the lobby. In the row of this device's player, the player can choose vehicle and colour and get ready.
/// Usually the player gets ready automatically after some time.
/// </summary>
public sealed partial class UIRowLobbyUserEntry : LobbyUserEntry
{
    private bool m_auxReadyToBegin;
    private bool m_PauseCount;

    // Whether the player must press the button to get ready, because the last start has failed.
    private bool m_waitsForPress;
    private float m_timeAutoJoin = GameConsts.k_TimeToAutoJoin;

    /// <summary>The parts of the row that have the member's colour.</summary>
    public Graphic[] m_imgColor { get; set; } = [];

    public Label m_inName { get; set; } = null!;

    public Label m_vehicleName { get; set; } = null!;

    /// <summary>The vehicle of another member; null in the player's own row.</summary>
    public Image? m_vehicle { get; set; }

    /// <summary>The player's own vehicles, with their wear; null in the rows of other members.</summary>
    public SelectVehicleGlideScrollView? m_HorizontalScrollSnap { get; set; }

    /// <summary>The template of the stand and camera for the vehicle's live picture.</summary>
    public Template m_PrefabTankPreview { get; set; } = null!;

    public SceneObject m_ObjReadyOtherPlayer { get; set; } = null!;

    public SceneObject? m_ObjWaintJoin { get; set; }

    /// <summary>The text that says what a member who isn't ready is doing; null in the player's own row.</summary>
    public Label? m_whatKeepsHim { get; set; }

    /// <summary>The field for the player's name. This and the following controls are null in the rows of other members.</summary>
    public InputField? m_nameField { get; set; }

    /// <summary>The toggle that is on when the player is ready.</summary>
    public Toggle? m_bbJoin { get; set; }

    public Label? m_txTimeAutoJoin { get; set; }

    /// <summary>The share of the time that is left until the player gets ready automatically, from 0 to 1.</summary>
    public Slider? m_timeBar { get; set; }

    public Button? m_bbColor { get; set; }

    public Button? m_previousVehicle { get; set; }

    public Button? m_nextVehicle { get; set; }

    public AudioClip? m_JoinClip { get; set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static UIRowLobbyUserEntry? Own =>
        LobbyManager.Instance?.users.Values.FirstOrDefault(static member => member.isLocalPlayer) as UIRowLobbyUserEntry;

    /// <summary>
    /// Whether the player is alone in the lobby of a game on the local network. The game then begins only when the player presses
    /// the button to get ready.
    /// </summary>
    public static bool IsWaitingForFriends => LobbyManager.Instance is { numPlayers: 1, lobbyState: LobbyState.Preparations }
        && GameSettings.Instance is { currentMatchGame.Intranet: true };

    private bool CanChange => isLocalPlayer && !readyToBegin && !m_PauseCount;

    public override void OnStartLocalPlayer()
    {
        base.OnStartLocalPlayer();
        m_timeAutoJoin = GameConsts.k_TimeToAutoJoin;
        // White means that no colour was chosen yet.
        if (playerColor == Color.White)
            colorChange();
        foreach (var other in Others)
            TellNameApart(other);
        SetupClientReady(false);
        UpdateCamPlay();
    }

    public override void OnClientEnterLobby()
    {
        m_auxReadyToBegin = readyToBegin;
        if (!isLocalPlayer)
            SetupClientReady(m_auxReadyToBegin);
    }

    public override void OnClientReady(bool readyState)
    {
        base.OnClientReady(readyState);
        if (readyState)
            AudioManager.PlaySoundUI(m_JoinClip);
        SetupClientReady(readyState);
    }

    /// <summary>Switches the controls on or off. They are off while the garage covers the lobby.</summary>
    public void EnableJoystick(bool enabled)
    {
        if (!isLocalPlayer)
            return;
        m_PauseCount = !enabled;
        ShowControls();
    }

    /// <summary>Stops the countdown, so that the player gets ready only by pressing the button.</summary>
    public void StopCount()
    {
        m_waitsForPress = true;
        m_timeBar!.Value = 0;
        m_txTimeAutoJoin!.Text = "";
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_nameField?.EditEnded.Add(OnNameChanged);
        m_bbJoin?.Changed.Add(OnReadyClicked);
        m_bbColor?.Clicked.Add(colorChange);
        m_previousVehicle?.Clicked.Add(() => MoveVehicle(-1));
        m_nextVehicle?.Clicked.Add(() => MoveVehicle(1));
        m_HorizontalScrollSnap?.OnClickCell.Add(_ => MoveVehicle(1));
        m_HorizontalScrollSnap?.OnSelectionPageChangedEvent.Add(OnSelectionPageChangedEvent);
        Player.onSkinChange += onSkinChange;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The last match may have lowered the vehicle's durability, so its data is read again.
        if (isLocalPlayer && vehicleData.vehicleID is { Length: > 0 } vehicle)
            ChooseVehicle(vehicle);
        ShowVehicle();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        PreviewTanks.DestroyTankPreview(KeyPreview);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PlayerDataManager.Instance?.onSkinChange -= onSkinChange;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (m_isPictureOutdated)
            ShowPicture();
        if (m_bbJoin is null || !isLocalPlayer)
            return;
        if (CanChange && Focus.Current == m_bbJoin.Object)
            ReadJoystick();
        // In a mode with sides, the colour stands for the side. A player who is alone has no side to choose.
        m_bbColor?.Interactable = m_bbJoin.Interactable && (Sides.Length == 0 || Others.Any());
        CountTimeAutoJoin();
        MindThoseWhoWait();
    }

    protected override void OnMyName(string name)
    {
        base.OnMyName(name);
        m_inName.Text = Strings.NameOf(name);
        m_nameField?.Text = m_inName.Text;
        if (!isLocalPlayer)
            Own?.TellNameApart(this);
    }

    protected override void OnVehicle(VehicleData vehicle)
    {
        base.OnVehicle(vehicle);
        ShowVehicle();
    }

    protected override void OnMyColor(Color color)
    {
        base.OnMyColor(color);
        ShowColour();
        if (!isLocalPlayer)
            Own?.GiveWay(this);
        else if (Sides.Length > 0)
            Others.OfType<UIRowLobbyUserEntry>().ToList().ForEach(static other => other.ShowColour());
    }

    protected override void Instance_onRenameKeyUser(string fromUser, string toUser)
    {
        var isMeant = isLocalPlayer && fromUser == userID;
        base.Instance_onRenameKeyUser(fromUser, toUser);
        if (isMeant)
            playerName = SocialManager.Instance?.userName ?? Player.PlayerName;
    }

    protected override void OnReadyRefused() => SetupClientReady(false);

    /// <summary>
    /// Reads directions while the button that gets the player ready has the focus: left and right change the vehicle, and up
    /// changes the colour.
    /// </summary>
    private void ReadJoystick()
    {
        if (UiInput.Actions.Move is not { } move)
            return;
        if (move.Right.Steps)
            MoveVehicle(1);
        else if (move.Left.Steps)
            MoveVehicle(-1);
        if (move.Up.WasPressed)
            colorChange();
    }

    private void OnReadyClicked(bool value)
    {
        if (!value)
            return;
        m_waitsForPress = false;
        if (m_CamPlayWithDurability)
        {
            SendReadyToBeginMessage();
            ShowControls();
            return;
        }
        WindowsManager.Instance!.ShowRepairConfir(
            vehicleData.vehicleID, showVideo: true, showChonseVehicle: false, hideCurrentPanel: false, vehicleId =>
            {
                ChooseVehicle(vehicleId);
                if (m_CamPlayWithDurability)
                    m_bbJoin!.IsOn = true;
            }, null);
        m_bbJoin!.IsOn = false;
    }

    private void SetupClientReady(bool ready)
    {
        m_ObjReadyOtherPlayer.Active = ready;
        m_ObjWaintJoin?.Active = !ready;
        if (!isLocalPlayer || m_bbJoin is not { } join)
            return;
        if (!ready && join.IsOn)
        {
            m_timeAutoJoin = GameConsts.k_TimeToAutoJoin;
            join.IsOn = false;
        }
        ShowControls();
        // Closes the garage if the player is still there.
        if (ready && WindowsManager.Instance is { inGameScene: false } windows)
            windows.CloseAllWindowsTo(windows.playNetworkLobbyPlayerPanel);
    }

    private void ShowControls()
    {
        if (m_bbJoin is not { } join)
            return;
        join.Object.Active = !readyToBegin;
        join.Interactable = CanChange && !join.IsOn;
        m_nameField!.Interactable = join.Interactable;
        var hasChoice = join.Interactable && Player.GetUnlockedTanks().Count > 1;
        m_previousVehicle?.Interactable = hasChoice;
        m_nextVehicle?.Interactable = hasChoice;
        m_HorizontalScrollSnap?.scrollerController.Interactable = hasChoice;
        UIPlayNetworkLobbyPlayers.Instance?.m_bbUpgrade.Interactable = !readyToBegin && !join.IsOn;
    }

    private void CountTimeAutoJoin()
    {
        if (m_timeAutoJoin < 0 || readyToBegin || m_waitsForPress || m_PauseCount || IsWriting() || m_bbJoin!.IsOn
            || !Object.ActiveInTree
            || GameSettings.Instance is not { isMultiplayer: true }
            || LobbyManager.Instance is { lobbyState: not (LobbyState.Preparations or LobbyState.GameInProgress) })
            return;
        if (IsWaitingForFriends)
        {
            m_timeAutoJoin = GameConsts.k_TimeToAutoJoin;
            m_timeBar!.Value = 0;
            m_txTimeAutoJoin!.Text = "";
            return;
        }
        m_timeAutoJoin -= Clock.FrameTime;
        m_timeBar!.Value = MathF.Max(0, m_timeAutoJoin / GameConsts.k_TimeToAutoJoin);
        m_txTimeAutoJoin!.Text = ((int)MathF.Max(0, m_timeAutoJoin)).ToString(Strings.cultureInfo);
        if (m_timeAutoJoin >= 0)
            return;
        m_nameField!.EndEditing();
        m_bbJoin.IsOn = true;
    }
}
