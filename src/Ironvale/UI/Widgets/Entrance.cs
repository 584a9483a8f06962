using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Lets its object fade in while it slides or grows into its place. It can't be used on objects that a layout places. It runs in
/// real time, so that it also works while the game is paused.
/// </summary>
public sealed class Entrance : Component
{
    private const float Seconds = 0.22f;

    private Vector2 m_place;
    private bool m_isMoving;

    /// <summary>How far from its place the object begins, in canvas units.</summary>
    public Vector2 From { get; set; }

    /// <summary>The scale at the beginning.</summary>
    public float Scale { get; set; } = 1;

    protected override void OnEnabled()
    {
        var rect = Object.Require<UiRect>();
        var group = Object.Get<UiGroup>() ?? Object.Add<UiGroup>();
        m_place = rect.AnchoredPosition;
        m_isMoving = true;
        Show(rect, group, 0);
        Tween.Of(this)
            .To(static () => 0, done => Show(rect, group, done), 1, Seconds).Call(() => m_isMoving = false)
            .OnRealTime().Play();
    }

    protected override void OnDisabled()
    {
        Tween.StopAll(this);
        if (m_isMoving)
            Show(Object.Require<UiRect>(), Object.Require<UiGroup>(), 1);
        m_isMoving = false;
    }

    private void Show(UiRect rect, UiGroup group, float done)
    {
        group.Alpha = done;
        rect.AnchoredPosition = m_place + From * (1 - done);
        Object.LocalScale = new Vector3(Scale + (1 - Scale) * done);
    }
}
