using Ironvale.Combat.Control;

namespace Ironvale.UI.Widgets;

/// <summary>Shows one thing to who uses a pad, and another one to everybody else.</summary>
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
