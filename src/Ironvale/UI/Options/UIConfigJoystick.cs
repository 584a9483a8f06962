using Ironvale.Combat.Control;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// Chooses the button that has the focus first in the list of options, for players who use a gamepad or a remote control: the one
/// for the touch controls, or, if that is hidden, the one for the gamepad.
/// </summary>
public sealed class UIConfigJoystick : Component
{
    private SceneObject? m_first;

    public Button m_bb_Joystick { get; set; } = null!;

    public Button m_bb_Touch { get; set; } = null!;

    /// <summary>Hides the button to the touch controls on televisions and on devices without a touch screen.</summary>
    public DisableByDevices m_DisableByDevices { get; set; } = null!;

    /// <summary>The component that sets the focus of the list.</summary>
    public UISelectOnInput m_UISelectOnInput { get; set; } = null!;

    protected override void OnCreated() => m_first = m_UISelectOnInput.selectedObject;

    protected override void OnEnabled()
    {
        if (MyInputManager.s_InputMod)
            m_UISelectOnInput.selectedObject = (m_DisableByDevices.IsDisable ? m_bb_Joystick : m_bb_Touch).Object;
    }

    protected override void OnDisabled() => m_UISelectOnInput.selectedObject = m_first;
}
