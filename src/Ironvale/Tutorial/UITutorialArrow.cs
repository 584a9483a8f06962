using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>Points at something on the screen, hops a few times, and follows it.</summary>
public sealed class UITutorialArrow : Component
{
    private const double k_interval = 1 / 24.0;
    private const float k_height = 30;
    private const float k_seconds = 2 / 3f;

    private Routine? m_following;

    /// <summary>What it points at.</summary>
    public UiRect? rectTransformLink { get; set; }

    public AlingEnhum alingArrow { get; set; }

    /// <summary>How often it hops.</summary>
    public int m_Jump { get; set; } = 3;

    /// <summary>Seconds until it appears.</summary>
    public float m_delay { get; set; }

    /// <summary>An arrow that points up, on an object of its own below this one.</summary>
    public Image m_image { get; set; } = null!;

    /// <summary>Places an arrow at a part of the screen.</summary>
    /// <param name="arrow">The arrow.</param>
    /// <param name="canvas">The one that shows it.</param>
    /// <param name="target">In pixels from the top left corner.</param>
    /// <param name="side">Of the target.</param>
    public static void SetPosition(UiRect arrow, Canvas canvas, Rect target, AlingEnhum side)
    {
        var isBeside = side is AlingEnhum.left or AlingEnhum.rigth;
        var away = arrow.Height * canvas.ScaleFactor / 2 + (isBeside ? target.Width : target.Height) / 2;
        var (offset, angle) = side switch
        {
            AlingEnhum.top => (new Vector2(0, -away), 180),
            AlingEnhum.left => (new Vector2(-away, 0), -90),
            AlingEnhum.bottom => (new Vector2(0, away), 0),
            _ => (new Vector2(away, 0), 90),
        };
        // Pointers at the screen's edge are nearer to it than the arrow is wide.
        var half = new Vector2(arrow.Height * canvas.ScaleFactor / 2);
        var at = Vector2.Clamp(target.Centre + offset, half, new Vector2(Window.Width, Window.Height) - half);
        arrow.AnchorMin = Vector2.UnitY;
        arrow.AnchorMax = Vector2.UnitY;
        arrow.Pivot = new Vector2(0.5f);
        arrow.Angle = angle;
        arrow.Position = new Vector3(at.X, Window.Height - at.Y, 0);
    }

    /// <summary>Places it, and lets it hop.</summary>
    public void SetPostionJump(UiRect? target)
    {
        if (!target.IsAlive())
            return;
        Place(target);
        m_image.Enabled = true;
        Tween.StopAll(this);
        Tween.Of(this).Hop(m_image.Object, k_height, 1, k_seconds).Loop(m_Jump).Play();
        Object.SiblingIndex = int.MaxValue;
        m_following?.Stop();
        m_following = StartRoutine(Follow(target));
    }

    protected override void OnCreated() => m_image.Enabled = false;

    protected override void OnEnabled() => StartRoutine(Appear());

    protected override void OnDisabled()
    {
        Tween.StopAll(this);
        m_image.Object.LocalPosition = Vector3.Zero;
    }

    private IEnumerator<Wait?> Appear()
    {
        // Layouts need a frame to place what was just built.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        if (m_delay > 0)
            yield return Wait.Seconds(m_delay);
        SetPostionJump(rectTransformLink);
    }

    private IEnumerator<Wait?> Follow(UiRect target)
    {
        var interval = Wait.Seconds(k_interval);
        var seen = (target.AnchoredPosition, target.AnchorMax, target.AnchorMin, alingArrow);
        while (true)
        {
            yield return interval;
            if (!target.IsAlive())
                yield break;
            var now = (target.AnchoredPosition, target.AnchorMax, target.AnchorMin, alingArrow);
            if (now == seen)
                continue;
            seen = now;
            Place(target);
        }
    }

    private void Place(UiRect target) =>
        SetPosition(Object.Require<UiRect>(), Canvas.Of(Object)!, target.GetScreenRect(), alingArrow);
}
