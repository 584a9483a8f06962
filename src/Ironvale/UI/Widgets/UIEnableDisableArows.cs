using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Shows the arrows beside a list only if the list is wider than its visible part.</summary>
public sealed class UIEnableDisableArows : Component
{
    public ScrollView m_scrollRect { get; set; } = null!;

    public SceneObject m_LeftArow { get; set; } = null!;

    public SceneObject m_RightArow { get; set; } = null!;

    /// <summary>
    /// Whether the arrows are updated when the list first appears and when its visible part changes its size. After any other
    /// change, <see cref="EnableDisableArows"/> must be called.
    /// </summary>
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
