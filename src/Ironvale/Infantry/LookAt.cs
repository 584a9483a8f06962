using Ironvale.Engine.Animation;

namespace Ironvale.Infantry;

/// <summary>Turns a soldier's head towards a place. The component belongs on the soldier's model, beside its animator.</summary>
public sealed class LookAt : Component
{
    /// <summary>Degrees per second at which the head's direction changes.</summary>
    private const float k_Speed = 360;

    private Animator m_Animator = null!;
    private Vector3 m_lookAtPosition;
    private float m_lookAtWeight;

    /// <summary>
    /// The bone from whose position the soldier looks at the place; by default the head of the animator's figure.
    /// </summary>
    public SceneObject? head { get; set; }

    /// <summary>The place to look at. Only its direction counts, not its height.</summary>
    public Vector3 lookAtTargetPosition { get; set; }

    /// <summary>Seconds in which the head turns back when it stops looking at the place.</summary>
    public float m_lookAtCoolTime { get; set; } = 0.2f;

    /// <summary>Seconds in which the head turns when it begins to look at the place.</summary>
    public float m_lookAtHeatTime { get; set; } = 0.2f;

    public bool m_looking { get; set; } = true;

    protected override void OnCreated()
    {
        m_Animator = Object.Require<Animator>();
        head ??= m_Animator.Bone(BoneRole.Head);
        if (head is null)
        {
            Log.Error("No head transform - LookAt disabled");
            Enabled = false;
            return;
        }
        lookAtTargetPosition = m_lookAtPosition = head.Position + Object.Forward;
        m_Animator.Reaching.Add(Look);
    }

    private void Look()
    {
        if (!IsRunning || head is not { } eyes)
            return;
        var way = (lookAtTargetPosition with { Y = eyes.Position.Y }) - eyes.Position;
        var before = m_lookAtPosition - eyes.Position;
        if (way.LengthSquared() < 1e-4f || before.LengthSquared() < 1e-4f)
            return;
        var turn = Rotations.RotateTowards(
            Quaternion.Identity, Rotations.FromTo(before, way), k_Speed * Clock.FrameTime);
        m_lookAtPosition = eyes.Position + Vector3.Normalize(Vector3.Transform(before, turn)) * way.Length();
        m_lookAtWeight = Numbers.MoveTowards(
            m_lookAtWeight, m_looking ? 1 : 0, Clock.FrameTime / (m_looking ? m_lookAtHeatTime : m_lookAtCoolTime));
        m_Animator.LookAt(m_lookAtPosition, new LookWeights(m_lookAtWeight, Body: 0.2f, Head: 0.5f, Clamp: 0.5f));
    }
}
