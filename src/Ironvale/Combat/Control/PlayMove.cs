using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Control;

/// <summary>Lets a player of this device drive a vehicle. On other peers it does nothing.</summary>
public sealed partial class PlayMove : KvoNetworkBehaviour
{
    /// <summary>Seconds that the button of the secondary weapon is held to change it instead of firing it.</summary>
    private const float k_TimeHoldButtonToChangeSecWeapon = 0.7f;

    /// <summary>Seconds for which a player is told that there is no room for his equipment.</summary>
    private const float k_TellNoRoom = 2.5f;

    /// <summary>A turret stick pushed no farther rests.</summary>
    private const float k_TurretDeadZone = 0.03f;

    private LandVehicle? m_LandVehicle;
    private Shooting? m_TankShooting;
    private AutoFire? m_AutoFire;
    private bool m_TurretButtonPress;
    private bool m_ButtonB_Press;
    private float m_time_ButtonB_Press;

    /// <summary>Raised when a vehicle has become a player's of this device.</summary>
    public event Action<PlayMove>? EventOnStartLocalPlayer;

    /// <summary>Through which its driver hears the match.</summary>
    public AudioListener? audioListener { get; set; }

    public AudioClip? m_ClipChangeSecWeapon { get; set; }

    public SecondaryWeapon? secondaryWeapon { get; private set; }

    public PlayerInput? playerInput { get; private set; }

    /// <summary>Whether the player's input moves the vehicle now.</summary>
    [NotAuthored]
    public bool enableMoviment
    {
        get;
        set
        {
            field = value;
            if (value)
                updateLastInput(pForce: true);
        }
    }

    /// <summary>Game time at which the player last did something.</summary>
    public float lastInputState { get; private set; }

    /// <summary>For a new life.</summary>
    public void SetDefaults() => updateLastInput(pForce: true);

    protected override void OnCreated()
    {
        m_LandVehicle = Object.Get<LandVehicle>();
        m_TankShooting = Object.Get<Shooting>();
        m_AutoFire = Object.Get<AutoFire>();
        secondaryWeapon = Object.Get<SecondaryWeapon>();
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
            NoticeFingers();
        if (GameManager.GameInPause() || !enableMoviment)
        {
            updateLastInput(pForce: true);
            return;
        }
        updateLastInput(pForce: false);
        if (enableAutoFire)
            FollowSeeking();
        if (IsLocalPlayer && m_LandVehicle is { } vehicle)
            Control(vehicle);
    }

    private void ConfigureInput() => Object.Get<MyInput>()?.configLocalPlayer(IsLocalPlayer, Net.LocalPlayerId);

    private void updateLastInput(bool pForce)
    {
        // Whoever joins a running match may drive before the input is there.
        if (pForce || playerInput?.PlayerActions is { AnyInUse: true })
            lastInputState = (float)Clock.GameTime;
    }
}
