using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Combat.Mines;

/// <summary>Moves the mine to its target on the server, and keeps it at the target there and on all clients.</summary>
public sealed partial class MagneticForce : ITouchGoesOn, ITouchEnded, ICollisionBegan, ICollisionGoesOn
{
    /// <summary>The least height of the mine above the ground while it moves, in metres.</summary>
    private const float k_ElevationOnMove = 0.5f;

    /// <summary>
    /// The mine searches for the ground again when its squared distance from the ground found last is greater than this.
    /// </summary>
    private const float k_distSql = 0.25f;

    private const float k_TurnOnMove = 80;
    private const float k_TurnOnTarget = 270;

    /// <summary>Degrees up to which an attached mine turns with its target immediately, instead of gradually.</summary>
    private const float k_StiffAngle = 7;

    /// <summary>The squared distance of the target when it was chosen; 0 without a target.</summary>
    private float m_minorDistance;

    private Hit? m_Groud;

    /// <summary>Whether the mine searches for a target. Only the server does that.</summary>
    private bool IsSeeking => active && !m_magnetismStickOn && isServer;

    public void OnTouchGoesOn(Touch touch)
    {
        if (touch.Own != m_DetectCollider || !IsSeeking)
            return;
        var root = touch.Other.Entity;
        if (root == m_Target.Value || !Holds(root) || !IsPrey(root))
            return;
        var distance = Vector3.DistanceSquared(touch.Other.Object.Position, Position);
        if (m_minorDistance != 0 && distance >= m_minorDistance)
            return;
        m_minorDistance = distance;
        m_Target.Value = root;
    }

    public void OnTouchEnded(Touch touch)
    {
        if (touch.Own != m_DetectCollider || !IsSeeking || touch.Other.Entity != m_Target.Value)
            return;
        m_minorDistance = 0;
        m_Target.Value = null;
    }

    public void OnCollisionBegan(in Collision collision) => StickOn(collision);

    // The mine may have touched the object before it was armed.
    public void OnCollisionGoesOn(in Collision collision) => StickOn(collision);

    protected override void OnPhysicsStep()
    {
        if (!IsSeeking)
            return;
        FindGround();
        var target = m_Target.Value.Alive();
        if (target is not null)
            MoveTo(target.Position);
        var up = target is not null
            ? Vector3.Normalize(target.Position - Position) + Vector3.UnitY
            : m_Groud?.Normal ?? Object.Up;
        if (up.LengthSquared() > 1e-6f && float.IsFinite(up.X))
            m_Rigidbody.TurnTo(Rotations.FromTo(Object.Up, up) * Rotation, k_TurnOnMove * Clock.PhysicsStep);
    }

    // Only now does the target have the position at which this frame draws it, between those of the last two physics steps.
    protected override void OnLateFrame()
    {
        if (!active || !m_magnetismStickOn || m_Target.Value.Alive() is not { } target)
            return;
        var turned = target.Rotation * m_OffSetRotation;
        Position = target.Position + Vector3.Transform(m_OffSetPosition, turned);
        var normal = Vector3.Transform(m_targetNormal, turned);
        if (normal.LengthSquared() < 1e-6f)
            return;
        var upright = Rotations.FromTo(Object.Up, normal) * Rotation;
        Rotation = Rotations.Angle(Object.Up, normal) > k_StiffAngle
            ? Rotations.RotateTowards(Rotation, upright, k_TurnOnTarget * Clock.FrameTime)
            : upright;
    }

    /// <summary>Whether the mine sticks to an object that it touches, friend or foe.</summary>
    private bool Holds(SceneObject root) => m_MaskLayer.IsInLayerMask(root) && IsMetal(root);

    /// <summary>
    /// Whether the mine moves to an object: an enemy of the tank that laid it, or any object if no tank laid it.
    /// </summary>
    private bool IsPrey(SceneObject root) =>
        m_Explosion?.owner is not { } layer || GameManager.AreEnemies(layer, root);

    private void FindGround()
    {
        if (m_Groud is { } known && Vector3.DistanceSquared(known.Point, Position) <= k_distSql)
            return;
        m_Groud = Probe.Ray(Position + Vector3.UnitY, -Vector3.UnitY, 10, GameLayers.Scenery, out var hit) ? hit : null;
    }

    private void MoveTo(Vector3 destination)
    {
        if (m_Groud is { } ground)
            destination.Y = MathF.Max(destination.Y, ground.Point.Y + k_ElevationOnMove);
        m_Rigidbody.MoveTo(destination, m_magneticForce * Clock.PhysicsStep);
        m_Rigidbody.AddForce(-Simulation.Gravity * m_Rigidbody.Mass);
    }

    private void StickOn(in Collision collision)
    {
        var root = collision.Other.Entity;
        if (!IsSeeking || !Holds(root))
            return;
        // The mine may touch another object than its target, or touch one without having a target.
        m_Target.Value = root;
        m_magnetismStickOn.Value = true;
        m_MineCollider?.IsTrigger = true;
        m_Rigidbody.IsKinematic = true;
        m_targetNormal.Value = collision.Normal;
        m_OffSetRotation.Value = Quaternion.Inverse(root.Rotation);
        m_OffSetPosition.Value = collision.Point - root.Position;
        CallRpcOnStickOn(root);
    }
}
