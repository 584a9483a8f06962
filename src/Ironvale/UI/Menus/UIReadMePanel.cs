using Ironvale.Combat.Control;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>Shows a long text from its beginning. Keys and pads can scroll it.</summary>
public sealed class UIReadMePanel : Component
{
    // The greatest distance that a key press scrolls, in canvas units.
    private const float k_deltaPixel = 200;

    // The tags around the heading at the beginning of a text.
    private const string k_headingStart = "<size=24>";
    private const string k_headingEnd = "</size>";

    /// <summary>The heading at the beginning of the text; empty if there is none.</summary>
    public Label m_Title { get; set; } = null!;

    public Label m_Text { get; set; } = null!;

    public ScrollView m_ScrollRect { get; set; } = null!;

    /// <summary>The seconds that scrolling takes.</summary>
    public float m_scrollSpeed { get; set; } = 0.2f;

    [NotAuthored]
    public string textReadme
    {
        get;
        set
        {
            field = value;
            var end = value.StartsWith(k_headingStart, StringComparison.Ordinal)
                ? value.IndexOf(k_headingEnd, StringComparison.Ordinal) : -1;
            m_Title.Text = end < 0 ? "" : value[k_headingStart.Length..end];
            m_Text.Text = end < 0 ? value : value[(end + k_headingEnd.Length)..].TrimStart('\n');
        }
    } = "";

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
