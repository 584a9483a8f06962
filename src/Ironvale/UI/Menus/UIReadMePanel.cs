using Ironvale.Combat.Control;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Shows a long text, from its top on. Keys and pads scroll it.</summary>
public sealed class UIReadMePanel : Component
{
    // Canvas units for one push.
    private const float k_deltaPixel = 200;

    public Label m_Text { get; set; } = null!;

    public ScrollView m_ScrollRect { get; set; } = null!;

    /// <summary>Seconds for one push.</summary>
    public float m_scrollSpeed { get; set; } = 0.2f;

    [NotAuthored] public string textReadme { get => m_Text.Text; set => m_Text.Text = value; }

    public void Close() => WindowsManager.Instance!.GoBackWindow(playSound: true);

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
