using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Combat.Mines;

/// <summary>How the server's mine finds its way to a target, and how it then stays there.</summary>
public sealed partial class MagneticForce : ITouchGoesOn, ITouchEnded, ICollisionBegan, ICollisionGoesOn
{
    /// <summary>Metres over the ground below which the mine isn't drawn.</summary>
    private const float k_ElevationOnMove = 0.5f;

    /// <summary>The square of how far it moves before it looks for the ground again.</summary>
    private const float k_distSql = 0.25f;

    private const float k_TurnOnMove = 80;
    private const float k_TurnOnTarget = 270;

    /// <summary>Up to so many degrees a stuck mine turns with its target at once.</summary>
    private const float k_StiffAngle = 7;

    private const int k_Ground = 1 << GameLayers.Ground | 1 << GameLayers.Environment;

    /// <summary>Squared distance of the target when it was chosen; 0 without one.</summary>
    private float m_minorDistance;

    private Hit? m_Groud;

    /// <summary>Whether this is the server's mine and on its way.</summary>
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

    // It may have touched the thing before it was armed.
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

    // Late, so that it sits still on a target that is drawn between two physics steps.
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

    /// <summary>Whether it sticks to that when they touch. It makes no difference between friend and foe there.</summary>
    private bool Holds(SceneObject root) => m_MaskLayer.IsInLayerMask(root) && IsMetal(root);

    /// <summary>The side of the tank that has laid the mine doesn't draw it.</summary>
    private bool IsPrey(SceneObject root) =>
        m_Explosion?.owner is not { } layer || GameManager.AreEnemies(layer, root);

    private void FindGround()
    {
        if (m_Groud is { } known && Vector3.DistanceSquared(known.Point, Position) <= k_distSql)
            return;
        m_Groud = Probe.Ray(Position + Vector3.UnitY, -Vector3.UnitY, 10, k_Ground, out var hit) ? hit : null;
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
        // It may bump into something else on its way, or before it has seen anything.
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
