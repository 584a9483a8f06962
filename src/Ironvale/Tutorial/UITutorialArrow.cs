using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>Points at something on the screen, hops a few times, and follows the target when it moves.</summary>
public sealed class UITutorialArrow : Component
{
    private const double k_interval = 1 / 24.0;
    private const float k_height = 30;
    private const float k_seconds = 2 / 3f;
    private const float k_coveredShare = 0.2f;

    private Routine? m_following;

    /// <summary>The rectangle that the arrow points at.</summary>
    public UiRect? rectTransformLink { get; set; }

    public AlingEnhum alingArrow { get; set; }

    /// <summary>The number of hops; 0 for none.</summary>
    public int m_Jump { get; set; } = 3;

    /// <summary>The seconds until the arrow appears.</summary>
    public float m_delay { get; set; }

    /// <summary>The picture of an arrow that points up, on a child of this object.</summary>
    public Image m_image { get; set; } = null!;

    /// <summary>Places an arrow beside a part of the screen. The arrow covers that part only if no side has room.</summary>
    /// <param name="arrow">The arrow.</param>
    /// <param name="canvas">The canvas that shows the arrow.</param>
    /// <param name="target">The part of the screen, in pixels from the top left corner.</param>
    /// <param name="side">The preferred side of the target. Another one is used if there is no room.</param>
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

    /// <summary>Places the arrow and lets it hop.</summary>
    public void SetPostionJump(UiRect? target)
    {
        if (!target.IsAlive())
            return;
        Place(target);
        Tween.StopAll(this);
        // In its own coordinates the arrow points up to the target, so a hop down moves it away from the target.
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

    /// <summary>
    /// The preferred side if there is room, otherwise the opposite one, otherwise any other. If no side has room, the preferred
    /// one. Sides where the arrow covers less of the other touch controls come first, because players press what an arrow lies on.
    /// </summary>
    private static AlingEnhum SideWithRoom(AlingEnhum wanted, Rect target, float length)
    {
        var others = OtherControls(target);
        return new[] { 0, 2, 1, 3 }
            .Select(turns => (AlingEnhum)(((int)wanted + turns) % 4))
            .Where(side => !IsOver(target, PlaceAt(side, target, length), length))
            .DefaultIfEmpty(wanted)
            .MinBy(side => others.Sum(other =>
            {
                var at = PlaceAt(side, target, length) - new Vector2(length / 2);
                return CoveredShare(other, new Rect(at.X, at.Y, length, length));
            }));
    }

    private static List<Rect> OtherControls(Rect target) => TouchControl.AreEnabled
        ? [.. Scenes.FindAll<TouchControl>().Select(static control => control.Rect.GetScreenRect())
            .Where(area => !area.Contains(target.Centre))]
        : [];

    private static float CoveredShare(Rect control, Rect arrow)
    {
        var covered = control.Intersection(arrow);
        return covered.Width * covered.Height / (control.Width * control.Height);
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
        // Targets at the edge of the screen can leave less room than the arrow needs.
        var half = new Vector2(length / 2);
        return Vector2.Clamp(target.Centre + offset, half, new Vector2(Window.Width, Window.Height) - half);
    }

    // Whether the arrow would cover the target by more than a pixel.
    private static bool IsOver(Rect target, Vector2 at, float length)
    {
        var away = Vector2.Abs(at - target.Centre) - (target.Size + new Vector2(length)) / 2;
        return away.X < -1 && away.Y < -1;
    }

    private IEnumerator<Wait?> Appear()
    {
        // Layouts need a whole frame to place new controls; the rest of this one isn't enough.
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

    /// <summary>
    /// Places the arrow. Where touch controls lie so close together that it would hide another one, it isn't shown: the ring around
    /// the meant control is enough (<see cref="TouchPointer"/>).
    /// </summary>
    private void Place(UiRect target)
    {
        var arrow = Object.Require<UiRect>();
        var area = target.GetScreenRect();
        SetPosition(arrow, Canvas.Of(Object)!, area, alingArrow);
        m_image.Enabled = OtherControls(area).All(control => CoveredShare(control, arrow.GetScreenRect()) < k_coveredShare);
    }
}
