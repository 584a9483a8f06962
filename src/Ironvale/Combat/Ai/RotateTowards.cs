namespace Ironvale.Combat.Ai;

/// <summary>Turns its object to face a point, then disables itself.</summary>
public sealed class RotateTowards : Component
{
    private const float m_MinAgle = 0.1f;

    private float m_speed;
    private Vector3 m_Target;

    public bool TargetIsSet { get; private set; }

    /// <param name="target">The point, in world coordinates.</param>
    /// <param name="speed">Degrees per second.</param>
    public void SetTarget(Vector3 target, float speed)
    {
        m_Target = target;
        m_speed = speed;
        TargetIsSet = Enabled = true;
    }

    protected override void OnFrame()
    {
        var wanted = Rotations.Look(m_Target - Position);
        if (TargetIsSet && Rotations.Angle(Rotation, wanted) > m_MinAgle)
            Rotation = Rotations.RotateTowards(Rotation, wanted, m_speed * Clock.FrameTime);
        else
            TargetIsSet = Enabled = false;
    }
}
