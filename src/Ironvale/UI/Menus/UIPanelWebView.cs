using Ironvale.Services;

namespace Ironvale.UI.Menus;

/// <summary>The panel that shows a web page. If there is an error, it shows a text about that.</summary>
public sealed class UIPanelWebView : Component
{
    /// <summary>The text that is shown after an error.</summary>
    public SceneObject m_topPanel { get; set; } = null!;

    public KvWebView m_KvWebView { get; set; } = null!;

    protected override void OnCreated() => m_KvWebView.onError += _ => m_topPanel.Active = true;

    protected override void OnEnabled() => m_topPanel.Active = false;
}
