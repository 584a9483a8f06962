using Ironvale.Engine.Tweening;

namespace Ironvale.Match.Objectives;

/// <summary>Makes a marker turn and jump, so that it is seen from afar.</summary>
public sealed class AnimeArrow : Component
{
    private Quaternion m_initialRotation;
    private Vector3 m_initialPosition;
    private bool m_moves;

    public bool m_rotate { get; set; } = true;

    public bool m_jump { get; set; } = true;

    public void ExecuteLate()
    {
        m_initialRotation = Object.LocalRotation;
        m_initialPosition = Object.LocalPosition;
        m_moves = true;
        if (m_rotate)
            Tween.Of(this).TurnBy(Object, new Vector3(0, 180, 0), 1.5f).Loop().Play();
        if (m_jump)
            Tween.Of(this).Hop(Object, 1, 3, 2).Loop().Play();
    }

    // The marker may be moved after it is enabled; at the end of the frame its position is final.
    protected override void OnEnabled() => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, ExecuteLate));

    protected override void OnDisabled()
    {
        if (!m_moves)
            return;
        m_moves = false;
        Tween.StopAll(this);
        Object.LocalRotation = m_initialRotation;
        Object.LocalPosition = m_initialPosition;
    }
}
