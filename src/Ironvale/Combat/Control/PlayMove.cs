using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Control;

/// <summary>Lets a player of this device drive a vehicle. It does nothing on vehicles that others drive.</summary>
public sealed partial class PlayMove : KvoNetworkBehaviour
{
    /// <summary>
    /// Seconds for which the player must hold the secondary weapon's button to change the weapon instead of firing it.
    /// </summary>
    private const float k_TimeHoldButtonToChangeSecWeapon = 0.7f;

    /// <summary>Seconds for which the message is shown why equipment can't be placed or the gun can't fire.</summary>
    private const float k_TellWhyNot = 2.5f;

    /// <summary>Smaller movements of the turret's stick are ignored.</summary>
    private const float k_TurretDeadZone = 0.03f;

    private LandVehicle? m_LandVehicle;
    private Shooting? m_TankShooting;
    private AutoFire? m_AutoFire;
    private StoppedShots? m_StoppedShots;
    private bool m_TurretButtonPress;
    private bool m_ButtonB_Press;
    private float m_time_ButtonB_Press;

    /// <summary>Raised when a player of this device has got the vehicle.</summary>
    public event Action<PlayMove>? EventOnStartLocalPlayer;

    /// <summary>The listener at the vehicle, through which its player hears the match.</summary>
    public AudioListener? audioListener { get; set; }

    public AudioClip? m_ClipChangeSecWeapon { get; set; }

    public SecondaryWeapon? secondaryWeapon { get; private set; }

    public PlayerInput? playerInput { get; private set; }

    /// <summary>Whether the vehicle's player may drive it now.</summary>
    public bool enableMoviment
    {
        get;
        set
        {
            field = value;
            if (value)
                updateLastInput(pForce: true);
            else
                EndAiming();
        }
    }

    /// <summary>The game time at which the player last used a control, or last couldn't drive, such as during a pause.</summary>
    public float lastInputState { get; private set; }

    /// <summary>Resets the time of the last input when the vehicle returns to the battle.</summary>
    public void SetDefaults() => updateLastInput(pForce: true);

    protected override void OnCreated()
    {
        m_LandVehicle = Object.Get<LandVehicle>();
        m_TankShooting = Object.Get<Shooting>();
        m_AutoFire = Object.Get<AutoFire>();
        secondaryWeapon = Object.Get<SecondaryWeapon>();
        m_StoppedShots = m_TankShooting is { } gun ? new StoppedShots(this, gun) : null;
    }

    protected override void OnEnabled()
    {
        m_TurretButtonPress = m_ButtonB_Press = false;
        m_time_ButtonB_Press = 0;
    }

    protected override void OnDisabled() => HideCross();

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        enableAutoFire = true;
    }

    protected override void OnLocalPlayerStart()
    {
        ConfigureInput();
        playerInput = MyInputManager.Instance?.GetInputPlayer(Net.LocalPlayerId + 1);
        if (GameManager.Instance is { state: GameState.Playing })
            applyUpgrades(pForce: false);
        EventOnStartLocalPlayer?.Invoke(this);
    }

    protected override void OnAuthorityLost() => ConfigureInput();

    protected override void OnFrame()
    {
        if (IsLocalPlayer)
            NoticePresses();
        m_WasPausing |= GameManager.GameInPause();
        if (GameManager.GameInPause() || !enableMoviment)
        {
            updateLastInput(pForce: true);
            return;
        }
        updateLastInput(pForce: false);
        if (enableAutoFire)
        {
            FollowTapped();
            FollowSeeking();
        }
        if (IsLocalPlayer && m_LandVehicle is { } vehicle)
            Control(vehicle);
    }

    private void ConfigureInput()
    {
        Object.Get<MyInput>()?.configLocalPlayer(IsLocalPlayer, Net.LocalPlayerId);
        m_TankShooting?.laying.ReachesHigh = IsLocalPlayer;
    }

    private void updateLastInput(bool pForce)
    {
        // Players who join a running match may drive before their input devices are assigned.
        if (pForce || playerInput?.PlayerActions is { AnyInUse: true })
            lastInputState = (float)Clock.GameTime;
    }
}
