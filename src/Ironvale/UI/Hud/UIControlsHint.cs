using Ironvale.Combat.Control;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Explains the controls of those devices that players have here.</summary>
public sealed class UIControlsHint : Component
{
    public SceneObject m_Keyboard { get; set; } = null!;

    public SceneObject m_Pad { get; set; } = null!;

    /// <summary>Carries both, and goes when there is nothing to explain.</summary>
    public Panel? m_Ground { get; set; }

    protected override void OnEnabled()
    {
        // The touch screen shows its controls itself.
        m_Keyboard.Active = !KvSystemInfo.IsTouchSuported();
        m_Pad.Active = MyInputManager.Instance?.GetPhysicalDevices().Length > 0;
        m_Ground?.Enabled = m_Keyboard.Active || m_Pad.Active;
    }
}
