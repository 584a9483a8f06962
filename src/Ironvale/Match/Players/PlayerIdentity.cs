using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Match;

/// <summary>
/// Identifies the player or bot of a tank, and holds the tank's colour, decals and camouflage. Adds the tank to the match on
/// every client.
/// </summary>
public sealed partial class PlayerIdentity : KvoNetworkBehaviour
{
    public readonly Synced<Color> m_Color;

    /// <summary>The id of the player's profile; empty for a bot.</summary>
    public readonly Synced<string> m_UserID;

    public readonly Synced<string> m_PlayerName;

    /// <summary>
    /// The player's number in the match, from 1 on; 0 for a vehicle that the map places and that belongs to no player.
    /// </summary>
    public readonly Synced<byte> m_PlayerNumber;

    /// <summary>The player's number on the player's own device, from 0; negative for a bot.</summary>
    public readonly Synced<short> m_LocalID;

    private readonly Synced<string> m_Decal;
    private readonly Synced<string> m_Skin;
    private readonly Synced<byte> m_Durability;
    private readonly Synced<byte> m_patent;

    public PlayerIdentity()
    {
        var state = NewState();
        var text = Wire.Text(k_MostBytesOfText);
        m_Color = state.Field<Color>(0x1, changed: _ => m_applyDecal = true);
        m_UserID = state.Field(0x2, text, initial: "");
        m_PlayerName = state.Field(0x4, PlayerCard.NameFormat, initial: "");
        m_PlayerNumber = state.Field<byte>(0x8);
        m_LocalID = state.Field<short>(0x10);
        m_Decal = state.Field(0x20, text, _ => m_applyDecal = true, initial: "");
        m_Skin = state.Field(0x40, text, _ => m_applyDecal = true, initial: "");
        m_Durability = state.Field<byte>(0x80, changed: _ => m_applyDecal = true);
        m_patent = state.Field<byte>(0x100);

        CallCmdSpawnPlayerTank = ToServer<Action<string, string, string, byte, ushort>>(
            1167546919, CmdSpawnPlayerTank, longestText: k_MostBytesOfText);
        CallRpcSetLeader = ToClients<Action<bool>>(2625135254, RpcSetLeader);
        CallTargetAchievement = ToClient<Action<NetConnection, string>>(
            2745750301, TargetAchievement, longestText: GameConsts.k_LongestId);
    }

    /// <summary>Describes the player, as far as this device knows.</summary>
    public PlayerCard Card => new(
        new VehicleData(Object.Get<LandVehicle>()?.vehicleID ?? "", isLock: false, m_Decal, m_Skin, m_Durability),
        m_PlayerName, m_Color, m_patent, m_UserID, m_LocalID);

    /// <summary>The record of this tank; null until the tank is added to the match.</summary>
    public TankManager? tankManager { get; internal set; }

    protected override float SendInterval => 0.2f;

    protected override void OnCreated()
    {
        MyInputManager.OnDeviceInUse += OnDeviceInUse;
        if (PlayerDataManager.InstanceExists)
            PlayerDataManager.Instance.onRenameKeyUser += OnRenameKeyUser;
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        m_applyDecal = true;
        ShowName();
    }

    protected override void OnClientStart()
    {
        base.OnClientStart();
        ListTank();
    }

    protected override void OnLocalPlayerStart()
    {
        if (GameManager.IsMultiPlayerMode && Scenes.ActiveName != LobbyManager.lobbyScene)
            WindowsManager.Instance?.HidenUI(false);
        if (!ListTank() && GameManager.Instance is { state: GameState.Playing } && tankManager is { m_LandVehicle.active: true })
            tankManager.EnableMoviment();
        CameraControl.addLocalPlayer(tankManager!.m_Health!);
        tankManager.SetupAudio(enableAudioListen: true, playChargingClip: true);
        if (m_addListem)
            return;
        m_addListem = true;
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        m_shownName = null;
        LeaveMatch();
    }

    protected override void OnDestroyed()
    {
        MyInputManager.OnDeviceInUse -= OnDeviceInUse;
        if (PlayerDataManager.InstanceExists)
            PlayerDataManager.Instance.onRenameKeyUser -= OnRenameKeyUser;
        AudioManager.Instance?.RemovePlayerListener(Object);
        LeaveMatch();
    }

    /// <summary>Adds the tank to the match on this device. Returns false if it was added before.</summary>
    private bool ListTank()
    {
        if (tankManager is not null)
            return false;
        var match = GameManager.Instance;
        GameManager.AddTank(
            Object, m_PlayerNumber, Card, match is { TanksTakePart: true },
            match is { CurrentOrNextState: GameState.Playing }, showPatentDecal);
        return true;
    }

    private void LeaveMatch()
    {
        if (tankManager?.m_Health is { } health)
            CameraControl.removeLocalPlayer(health);
        GameManager.RemoveTank(Object);
        // Vehicles that the map places have a record that isn't in the match's list.
        tankManager?.Forget();
        tankManager = null;
        if (!m_addListem)
            return;
        m_addListem = false;
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
    }
}
