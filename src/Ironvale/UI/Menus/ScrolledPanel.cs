using Ironvale.Combat.Control;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>
/// The base of panels with a long content in which nothing can be focused. They open at its beginning, and keys and pads scroll it.
/// </summary>
public abstract class ScrolledPanel : Component
{
    // The greatest distance that a key press scrolls, in canvas units.
    private const float k_deltaPixel = 200;

    public ScrollView m_ScrollRect { get; set; } = null!;

    /// <summary>The seconds that scrolling takes.</summary>
    public float m_scrollSpeed { get; set; } = 0.2f;

    protected override void OnEnabled()
    {
        Tween.StopAll(this);
        m_ScrollRect.VerticalPosition = 1;
    }

    protected override void OnFrame()
    {
        if (InputModuleActionAdapter.Instance?.actions is not { } actions)
            return;
        if (actions.Up.Steps)
            Scroll(k_deltaPixel);
        else if (actions.Down.Steps)
            Scroll(-k_deltaPixel);
    }

    private void Scroll(float distance)
    {
        var to = Math.Clamp(m_ScrollRect.VerticalPosition + distance / m_ScrollRect.Content!.Height, 0, 1);
        Tween.StopAll(this);
        Tween.Of(this)
            .To(() => m_ScrollRect.VerticalPosition, position => m_ScrollRect.VerticalPosition = position, to, m_scrollSpeed)
            .Play();
    }
}
