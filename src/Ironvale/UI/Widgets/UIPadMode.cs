using Ironvale.Combat.Control;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Shows one object while <see cref="MyInputManager.s_InputMod"/> says that the player uses a gamepad or remote, and another one
/// otherwise.
/// </summary>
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
