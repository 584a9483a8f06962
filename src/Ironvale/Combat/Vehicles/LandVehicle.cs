using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A vehicle on the ground: a player's tank, a bot's, or one that the map places without a player. A player's controls or a bot
/// set the four inputs. The client or server that controls the vehicle moves it accordingly.
/// </summary>
public partial class LandVehicle : TurretRenderBase, IExtractPoint, ISpeed
{
    private readonly Synced<string> m_vehicleID;
    private readonly Synced<bool> m_Active;

    public LandVehicle()
    {
        var state = NewState();
        m_vehicleID = state.Field(2, Wire.Text(GameConsts.k_LongestId), SetVehicleID, initial: "");
        m_Active = state.Field(4, initial: true);
    }

    public VehicleType m_VehicleType { get; set; }

    /// <summary>
    /// Throttle from -1 (back) to 1 (forward), or the vertical part of a direction on the screen: see
    /// <see cref="m_MoveRelative"/>.
    /// </summary>
    public float m_MovementInputValue { get; set; }

    /// <summary>Steering from -1 (left) to 1 (right), or the horizontal part of the direction.</summary>
    public float m_TurnInputValue { get; set; }

    /// <summary>The direction of the turret on the screen: the horizontal part, from -1 (left) to 1 (right).</summary>
    public float m_TurretHInputValue { get; set; }

    /// <summary>The direction of the turret on the screen: the vertical part, from -1 (down) to 1 (up).</summary>
    public float m_TurretVInputValue { get; set; }

    /// <summary>
    /// Whether the turret returns to straight ahead while no input turns it. It becomes false when the turret has arrived.
    /// </summary>
    public bool m_TurnToZero { get; set; }

    /// <summary>
    /// Whether the drive inputs are a direction on the screen, as those of players, instead of throttle and steering.
    /// </summary>
    public bool m_MoveRelative { get; set; }

    /// <summary>The places where carried soldiers get out.</summary>
    public List<SceneObject> m_ExtratPoints { get; set; } = [];

    public new LandVehicleRender? render => base.render as LandVehicleRender;

    /// <summary>The vehicle's id in the catalogue. Setting it on the server also changes the vehicle on all clients.</summary>
    public string vehicleID { get => m_vehicleID; set => m_vehicleID.Change(value); }

    /// <summary>Whether the vehicle takes part in the match.</summary>
    public bool active => m_Active;

    /// <summary>The bounds of the vehicle's solid colliders, in its own space.</summary>
    public Bounds bounds { get; private set; }

    /// <summary>The bounds of each solid collider, such as the turret's, in the vehicle's own space.</summary>
    public IReadOnlyList<Bounds> solids => m_Solids;

    /// <summary>Whether the vehicle has tracks instead of wheels.</summary>
    public bool treadmills { get; private set; }

    /// <summary>Whether the vehicle stands on something.</summary>
    public bool m_IsGrounded { get; private set; }

    /// <summary>The tilt: -1 upright, 0 on its side, 1 on its roof.</summary>
    public float TiltFactorFloor => -Object.Up.Y;

    public bool IsUpsideDown => TiltFactorFloor > 0;

    public virtual Vector3 currentSpeed { get; private set; }

    public virtual float addOnSpeed { get; set; }

    public virtual float speed { get; set; } = 12;

    public virtual float turnSpeed { get; set; } = 180;

    public virtual float turretSpeed { get; set; } = 180;

    public virtual List<SceneObject> GetExtratPoints() => m_ExtratPoints;

    protected override void OnPhysicsStep()
    {
        MeasureSpeed();
        if (!HasAuthority)
            return;
        Grip();
        if (IsSteered)
            Drive();
        TurnTurret();
    }

    protected override void OnFrame()
    {
        SteerTires();
        SoundEngine();
    }
}
