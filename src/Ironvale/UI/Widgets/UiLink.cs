using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Gives its rectangle the place and size that another one has on the screen, whenever that one has been moved or resized within
/// its parent. The two may have different parents.
/// </summary>
public sealed class UiLink : Component
{
    private const double k_interval = 0.2;

    private UiRect? m_rect;
    private Canvas? m_canvas;

    public UiRect rectTransformLink { get; set; } = null!;

    /// <param name="rect">The rectangle to place.</param>
    /// <param name="canvas">The canvas that shows the rectangle.</param>
    /// <param name="screenRect">The place on the screen, in pixels from the top left corner.</param>
    public static void SetPosition(UiRect rect, Canvas canvas, Rect screenRect)
    {
        rect.AnchorMin = Vector2.UnitY;
        rect.AnchorMax = Vector2.UnitY;
        rect.Pivot = Vector2.UnitY;
        rect.Position = new Vector3(screenRect.X, Window.Height - screenRect.Y, 0);
        rect.Size = screenRect.Size / canvas.ScaleFactor;
    }

    protected override void OnFirstFrame() => StartRoutine(Follow());

    private IEnumerator<Wait?> Follow()
    {
        var interval = Wait.Seconds(k_interval);
        var seen = (rectTransformLink.AnchoredPosition, rectTransformLink.Size);
        while (true)
        {
            yield return interval;
            if (!rectTransformLink.IsAlive())
                yield break;
            var now = (rectTransformLink.AnchoredPosition, rectTransformLink.Size);
            if (now == seen)
                continue;
            seen = now;
            m_rect ??= Object.Require<UiRect>();
            m_canvas ??= Canvas.Of(rectTransformLink.Object);
            SetPosition(m_rect, m_canvas!, rectTransformLink.GetScreenRect());
        }
    }
}
