/*
 * Loops a hop, a turn or both on its object while it is enabled. EnableAnimation records the
 * resting position and rotation before the tweens change them. DisableAnimation stops the tweens
 * first, then puts back what was recorded.
 */
using Ironvale.Engine.Tweening;

namespace Ironvale.UI.Widgets;

/// <summary>Lets its object hop, turn or both to attract attention.</summary>
public sealed class UIAnimeArrow : Component
{
    private Tween? m_mySequence;
    private Quaternion m_QuaternionInitial;
    private Vector3 m_LocalPositionInitial;
    private bool m_jumps;

    public bool m_rotate { get; set; } = true;

    public bool m_jump { get; set; } = true;

    public void EnableAnimation()
    {
        if (m_rotate)
            Turn();
        if (!m_jump)
            return;
        m_jumps = true;
        m_LocalPositionInitial = Object.LocalPosition;
        Tween.Of(this).Hop(Object, 1, 3, 2).Loop().Play();
    }

    public void DisableAnimation()
    {
        Tween.StopAll(this);
        // Set only once a position has been recorded, so an object that never hopped isn't moved
        // to the zero vector.
        if (m_jumps)
            Object.LocalPosition = m_LocalPositionInitial;
        if (m_mySequence is not null)
            Object.LocalRotation = m_QuaternionInitial;
        m_mySequence = null;
        m_jumps = false;
    }

    // The animation begins at the end of the frame, because a layout may still have to place the object.
    protected override void OnEnabled() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, EnableAnimation));

    protected override void OnDisabled() => DisableAnimation();

    private void Turn()
    {
        m_QuaternionInitial = Object.LocalRotation;
        var yaw = Rotations.ToEuler(m_QuaternionInitial).Y;
        // A rotation with only a yaw of 90 is turned by 90 - 180 = -90 and ends at 0; a yaw of 0
        // ends at -180.
        var turned = m_QuaternionInitial * Rotations.FromEuler(0, yaw - 180, 0);
        m_mySequence = Tween.Of(this).Wait(1.5f).Turn(Object, turned, 1).Turn(Object, m_QuaternionInitial, 1).Loop().Play();
    }
}
