using Ironvale.Services;

namespace Ironvale.UI.Menus;

/// <summary>Holds a page of the web.</summary>
public sealed class UIPanelWebView : Component
{
    public KvWebView m_KvWebView { get; set; } = null!;
}
