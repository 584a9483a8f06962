using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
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
        m_vehicleID = state.Field(2, initial: "");
        m_Active = state.Field(4, initial: true);
    }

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

    /// <summary>Whether the drive inputs are a direction on the screen, as a player's are, rather than throttle and wheel.</summary>
    public bool m_MoveRelative { get; set; }

    /// <summary>Where carried soldiers get out.</summary>
    public List<SceneObject> m_ExtratPoints { get; set; } = [];

    public new LandVehicleRender? render => base.render as LandVehicleRender;

    /// <summary>Id in the catalogue. Setting it, on the server, changes the vehicle on every peer.</summary>
    public string vehicleID { get => m_vehicleID; set => m_vehicleID.Value = value; }

    /// <summary>Whether it takes part in the match.</summary>
    public bool active => m_Active;

    /// <summary>Around its solid colliders, as seen from its position.</summary>
    public Bounds bounds { get; private set; }

    /// <summary>Whether it runs on tracks and can turn on the spot.</summary>
    public bool treadmills { get; private set; }

    /// <summary>Whether the turret turns on its own, rather than with the vehicle.</summary>
    public bool enableMoveTurrent { get; set; }

    /// <summary>Whether something carries it.</summary>
    public bool m_IsGrounded { get; private set; }

    public bool IsUpsideDown => Object.Up.Y < 0;

    /// <summary>Null before <see cref="SetupDustTrail"/>.</summary>
    public ParticleSystem? m_refRightDustTrail { get; private set; }

    public virtual Vector3 currentSpeed { get; private set; }

    public virtual float addOnSpeed { get; set; }

    public virtual float speed { get; set; } = 12;

    public virtual float turnSpeed { get; set; } = 180;

    public virtual float turretSpeed { get; set; } = 180;

    public virtual List<SceneObject> GetExtratPoints() => m_ExtratPoints;

    /// <summary>Lets it take part in the match.</summary>
    public virtual void Enable() => throw new NotImplementedException();

    /// <summary>Hides it and takes it out of everyone's way; the object itself stays active.</summary>
    public virtual void Disable() => throw new NotImplementedException();

    /// <summary>Puts it back for a new life: at rest, turret ahead, without tracks behind it.</summary>
    public void SetDefaults() => throw new NotImplementedException();

    /// <summary>One physics step of aiming: turns the turret, or the whole vehicle if that is all that can turn.</summary>
    public void RotateForFire(Quaternion target) => throw new NotImplementedException();

    /// <summary>The place on the ground behind the vehicle where it drops things. False when there is no ground.</summary>
    public static bool ReturnLaunchPosition(LandVehicle vehicle, out Vector3 position, out Quaternion rotation) =>
        throw new NotImplementedException();

    /// <summary>Takes the dust that belongs to the terrain.</summary>
    public void SetupDustTrail(Template? dust) => throw new NotImplementedException();

    /// <summary>Starts or stops the dust and the tracks on the ground.</summary>
    public void DustTrail(bool enabled) => throw new NotImplementedException();
}
