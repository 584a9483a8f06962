namespace Ironvale.Combat.Ai;

/// <summary>Moves its object straight to a point, then disables itself.</summary>
public sealed class MoveTowards : Component
{
    private float m_speed;
    private float m_arriveDistance;
    private Vector3 m_Target;

    public bool TargetIsSet { get; private set; }

    /// <param name="target">The point, in world coordinates.</param>
    /// <param name="speed">Metres per second.</param>
    /// <param name="arriveDistance">The squared distance at which the object has arrived.</param>
    public void SetTarget(Vector3 target, float speed, float arriveDistance)
    {
        m_Target = target;
        m_speed = speed;
        m_arriveDistance = arriveDistance;
        TargetIsSet = Enabled = true;
    }

    protected override void OnFrame()
    {
        if (TargetIsSet && Vector3.DistanceSquared(Position, m_Target) >= m_arriveDistance)
            Position = Vectors.MoveTowards(Position, m_Target, m_speed * Clock.FrameTime);
        else
            TargetIsSet = Enabled = false;
    }
}
