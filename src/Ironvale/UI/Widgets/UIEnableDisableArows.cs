using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Shows arrows beside a list only when it is wider than what can be seen of it.</summary>
public sealed class UIEnableDisableArows : Component
{
    public ScrollView m_scrollRect { get; set; } = null!;

    public SceneObject m_LeftArow { get; set; } = null!;

    public SceneObject m_RightArow { get; set; } = null!;

    /// <summary>Whether it does so by itself, also when the window changes; otherwise only when asked.</summary>
    public bool m_autoAdjustcontentSize { get; set; } = true;

    public void EnableDisableArows() =>
        m_LeftArow.Active = m_RightArow.Active = m_scrollRect.Content!.Width > m_scrollRect.Viewport!.Width;

    protected override void OnFirstFrame()
    {
        if (!m_autoAdjustcontentSize)
            return;
        EnableDisableArows();
        m_scrollRect.Viewport!.SizeChanged.Add(EnableDisableArows);
    }
}
