using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>How the soldier moves and turns, and where it looks, while it walks.</summary>
public sealed partial class Soldier
{
    /// <summary>Speed in metres per second at which the running animation is fastest.</summary>
    private const float k_FullRun = 5.5f;

    /// <summary>
    /// The soldier walks backwards to a goal behind it if the squared distance to the goal, in square metres, is at most this.
    /// For a more distant goal the soldier turns round.
    /// </summary>
    private const float k_SqrDistToBackward = 4;

    /// <summary>Seconds over which a client smooths the speed that it measures.</summary>
    private const float k_SpeedSmoothing = 0.15f;

    private Vector3 m_LastPosition;

    /// <summary>The velocity in metres per second.</summary>
    public Vector3 currentSpeed { get; private set; }

    public float addOnSpeed { get; set; }

    public float speed
    {
        get;
        set
        {
            field = value;
            m_BehaviorTree?.Offer(GameConsts.c_Behavior_Speed, value * (addOnSpeed + 1));
        }
    }

    /// <summary>Degrees per second.</summary>
    public float turnSpeed { get; set; } = 60;

    /// <summary>Always 0: soldiers have no turret.</summary>
    public float turretSpeed
    {
        get => 0;
        set { }
    }

    protected override void OnFrame()
    {
        if (!m_inRagdoll)
        {
            var pace = MathF.Min(currentSpeed.Length(), k_FullRun) / k_FullRun;
            if (pace > 0.1f)
                TurnWhereHeGoes();
            m_Anime.SetAnime_Speed(pace);
            LookAhead();
            EndErrand();
            m_Weaponry.UpdateWeapon();
            Lean();
        }
        CheckModel();
    }

    protected override void OnPhysicsStep()
    {
        if (HasAuthority)
        {
            currentSpeed = m_NavMeshAgent.Velocity;
            return;
        }
        var measured = (Position - m_LastPosition) / Clock.PhysicsStep;
        m_LastPosition = Position;
        var speed = Vector3.Lerp(currentSpeed, measured, MathF.Min(1, Clock.PhysicsStep / k_SpeedSmoothing));
        if (float.IsFinite(speed.X + speed.Y + speed.Z))
            currentSpeed = speed;
    }

    private void TurnWhereHeGoes()
    {
        if (!HasAuthority || autoFire.seekTarget || Rotations.Angle(currentSpeed, Object.Forward) <= 10)
            return;
        var isBackward = Vector3.Dot(currentSpeed, Object.Forward) < 0;
        if (isBackward && Vector3.DistanceSquared(m_NavMeshAgent.Destination, Position) <= k_SqrDistToBackward)
            return;
        var ahead = currentSpeed with { Y = 0 };
        Rotation = Rotations.RotateTowards(Rotation, Rotations.Look(ahead, Object.Up), turnSpeed * Clock.FrameTime);
    }

    private void OnAnimatorMove()
    {
        if (m_NavMeshAgent.IsOnMesh && !m_UsingAttachedWeapon)
            Position = m_NavMeshAgent.NextPosition;
    }

    /// <summary>Bends the body forward while the soldier runs with a firearm.</summary>
    private void Lean()
    {
        var lean = m_Anime.m_animeSpeed < 0.5f ? 0 : m_Weaponry.Current switch
        {
            Weapon.Pistol => 0.2f,
            Weapon.none or Weapon.Grenade or Weapon.GreeSmokeGranade or Weapon.BodyAttack => 0,
            _ => 0.3f,
        };
        if (HasAuthority && lean != m_Anime.Lean)
            m_Anime.SetAnime_Body_Vertial(lean);
    }

    /// <summary>Turns the head to the enemy, or to where the soldier walks.</summary>
    private void LookAhead()
    {
        if (m_LookAt is null)
            return;
        if (HasAuthority)
        {
            var isAiming = autoFire.seekTarget || (autoFire.target != Vector3.Zero && !autoFire.CanFire);
            var place = (isAiming ? autoFire.target : m_NavMeshAgent.SteeringTarget) + Object.Forward;
            if (Vector3.DistanceSquared(place, m_targetLook) > 0.25f)
                m_targetLook.Value = place;
        }
        m_LookAt.lookAtTargetPosition = m_targetLook;
    }
}
