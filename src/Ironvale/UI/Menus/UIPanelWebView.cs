using Ironvale.Services;

namespace Ironvale.UI.Menus;

/// <summary>Holds a page of the web, and says so when it can't be shown.</summary>
public sealed class UIPanelWebView : Component
{
    /// <summary>Shown after an error.</summary>
    public SceneObject m_topPanel { get; set; } = null!;

    public KvWebView m_KvWebView { get; set; } = null!;

    protected override void OnCreated() => m_KvWebView.onError += error =>
    {
        Log.Warning($"A page can't be shown: {error}");
        m_topPanel.Active = true;
    };

    protected override void OnEnabled() => m_topPanel.Active = false;
}
