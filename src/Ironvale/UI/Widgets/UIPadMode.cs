using Ironvale.Combat.Control;

namespace Ironvale.UI.Widgets;

/// <summary>Shows one object to players who use a gamepad or remote, and another one to all others.</summary>
public sealed class UIPadMode : Component
{
    public SceneObject m_withPad { get; set; } = null!;

    public SceneObject m_withoutPad { get; set; } = null!;

    protected override void OnFrame()
    {
        m_withPad.Active = MyInputManager.s_InputMod;
        m_withoutPad.Active = !MyInputManager.s_InputMod;
    }
}
