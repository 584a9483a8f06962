using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A vehicle on the ground: a player's tank, a bot's, or one of the map's own. Its driver, whoever that is, writes the four
/// inputs; the peer that has authority moves it by them.
/// </summary>
public partial class LandVehicle : TurretRenderBase, IExtractPoint, ISpeed
{
    private readonly Synced<string> m_vehicleID;
    private readonly Synced<bool> m_Active;

    public LandVehicle()
    {
        var state = NewState();
        m_vehicleID = state.Field(2, changed: (Action<string>)SetVehicleID, initial: "");
        m_Active = state.Field(4, initial: true);
    }

    public VehicleType m_VehicleType { get; set; }

    /// <summary>Forward and back, from -1 to 1, or along the camera's view: see <see cref="m_MoveRelative"/>.</summary>
    [NotAuthored] public float m_MovementInputValue { get; set; }

    /// <summary>Right and left, from -1 to 1.</summary>
    [NotAuthored] public float m_TurnInputValue { get; set; }

    /// <summary>Where the turret is to point, on the screen: right and left, from -1 to 1.</summary>
    [NotAuthored] public float m_TurretHInputValue { get; set; }

    /// <summary>Where the turret is to point, on the screen: up and down, from -1 to 1.</summary>
    [NotAuthored] public float m_TurretVInputValue { get; set; }

    /// <summary>Brings the turret back to straight ahead while nobody turns it; cleared when it is there.</summary>
    [NotAuthored] public bool m_TurnToZero { get; set; }

    /// <summary>
    /// Whether the drive inputs are a direction on the screen, as a player's are, rather than throttle and wheel.
    /// </summary>
    public bool m_MoveRelative { get; set; }

    /// <summary>Where carried soldiers get out.</summary>
    public List<SceneObject> m_ExtratPoints { get; set; } = [];

    public new LandVehicleRender? render => base.render as LandVehicleRender;

    /// <summary>Id in the catalogue. Setting it, on the server, changes the vehicle on every peer.</summary>
    [NotAuthored]
    public string vehicleID { get => m_vehicleID; set => m_vehicleID.Change(value); }

    /// <summary>Whether it takes part in the match.</summary>
    public bool active => m_Active;

    /// <summary>Around its solid colliders, in its own space.</summary>
    public Bounds bounds { get; private set; }

    /// <summary>Whether it runs on tracks and can turn on the spot.</summary>
    public bool treadmills { get; private set; }

    /// <summary>Whether something carries it.</summary>
    public bool m_IsGrounded { get; private set; }

    /// <summary>-1 upright, 0 on its side, 1 on its roof.</summary>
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
