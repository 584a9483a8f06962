using Ironvale.Combat.Control;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// Lets whoever uses a pad begin at the controls in the list of options: at those of the touch screen, or without one at the pad's.
/// </summary>
public sealed class UIConfigJoystick : Component
{
    private SceneObject? m_first;

    public Button m_bb_Joystick { get; set; } = null!;

    /// <summary>Null without a touch screen.</summary>
    public Button? m_bb_Touch { get; set; }

    /// <summary>The list's own.</summary>
    public UISelectOnInput m_UISelectOnInput { get; set; } = null!;

    protected override void OnCreated() => m_first = m_UISelectOnInput.selectedObject;

    protected override void OnEnabled()
    {
        if (MyInputManager.s_InputMod)
            m_UISelectOnInput.selectedObject = (m_bb_Touch ?? m_bb_Joystick).Object;
    }

    protected override void OnDisabled() => m_UISelectOnInput.selectedObject = m_first;
}
