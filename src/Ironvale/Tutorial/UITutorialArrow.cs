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

    /// <summary>How often it hops; 0 for one that keeps still.</summary>
    public int m_Jump { get; set; } = 3;

    /// <summary>Seconds until it appears.</summary>
    public float m_delay { get; set; }

    /// <summary>An arrow that points up, on an object of its own below this one.</summary>
    public Image m_image { get; set; } = null!;

    /// <summary>Places an arrow at a part of the screen, and never over it.</summary>
    /// <param name="arrow">The arrow.</param>
    /// <param name="canvas">The one that shows it.</param>
    /// <param name="target">In pixels from the top left corner.</param>
    /// <param name="side">Of the target. Where there is no room, it is another one.</param>
    public static void SetPosition(UiRect arrow, Canvas canvas, Rect target, AlingEnhum side)
    {
        var length = arrow.Height * canvas.ScaleFactor;
        side = SideWithRoom(side, target, length);
        var at = PlaceAt(side, target, length);
        var angle = side switch
        {
            AlingEnhum.top => 180,
            AlingEnhum.left => -90,
            AlingEnhum.bottom => 0,
            _ => 90,
        };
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
        // Its picture looks up at the target, so down is away from it.
        if (m_Jump > 0)
            Tween.Of(this).Hop(m_image.Object, -k_height, 1, k_seconds).Loop(m_Jump).Play();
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

    /// <summary>The wanted side, or else the opposite one, or else any.</summary>
    private static AlingEnhum SideWithRoom(AlingEnhum wanted, Rect target, float length)
    {
        foreach (var turns in (ReadOnlySpan<int>)[0, 2, 1, 3])
        {
            var side = (AlingEnhum)(((int)wanted + turns) % 4);
            if (!IsOver(target, PlaceAt(side, target, length), length))
                return side;
        }
        return wanted;
    }

    private static Vector2 PlaceAt(AlingEnhum side, Rect target, float length)
    {
        var isBeside = side is AlingEnhum.left or AlingEnhum.rigth;
        var away = (length + (isBeside ? target.Width : target.Height)) / 2;
        var offset = side switch
        {
            AlingEnhum.top => new Vector2(0, -away),
            AlingEnhum.left => new Vector2(-away, 0),
            AlingEnhum.bottom => new Vector2(0, away),
            _ => new Vector2(away, 0),
        };
        // Pointers at the screen's edge are nearer to it than the arrow is wide.
        var half = new Vector2(length / 2);
        return Vector2.Clamp(target.Centre + offset, half, new Vector2(Window.Width, Window.Height) - half);
    }

    // By more than a pixel.
    private static bool IsOver(Rect target, Vector2 at, float length)
    {
        var away = Vector2.Abs(at - target.Centre) - (target.Size + new Vector2(length)) / 2;
        return away.X < -1 && away.Y < -1;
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
