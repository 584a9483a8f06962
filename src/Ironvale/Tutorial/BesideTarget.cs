using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>Keeps its rectangle beside another one, and completely on the screen.</summary>
public sealed class BesideTarget : Component
{
    public UiRect Target { get; set; } = null!;

    public AlingEnhum Side { get; set; }

    /// <summary>The distance to the target in canvas units.</summary>
    public float Gap { get; set; } = 24;

    // The rectangle's content is laid out first, because it decides the size.
    protected override void OnEnabled()
    {
        Layout.Rebuild(Object.Require<UiRect>());
        Place();
    }

    protected override void OnLateFrame() => Place();

    private void Place()
    {
        if (!Target.IsAlive())
            return;
        var rect = Object.Require<UiRect>();
        var scale = Canvas.Of(Object)!.ScaleFactor;
        var half = rect.Size * scale / 2;
        var target = Target.ScreenArea;
        var away = target.Size / 2 + half + new Vector2(Gap * scale);
        var at = target.Centre + Side switch
        {
            AlingEnhum.top => new Vector2(0, away.Y),
            AlingEnhum.left => new Vector2(-away.X, 0),
            AlingEnhum.bottom => new Vector2(0, -away.Y),
            _ => new Vector2(away.X, 0),
        };
        var least = half + new Vector2(Theme.Gap * scale);
        at = Vector2.Max(Vector2.Min(at, new Vector2(Window.Width, Window.Height) - least), least);
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        rect.Position = new Vector3(at, 0);
    }
}
