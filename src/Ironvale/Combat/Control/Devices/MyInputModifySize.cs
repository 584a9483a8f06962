using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Combat.Control;

/// <summary>Gives a touch control a size in inches, so that it fits a thumb on any screen.</summary>
public sealed class MyInputModifySize : Component
{
    private const float k_KnobShare = 0.5f;
    private const float k_KnobRangeShare = 0.35f;

    public float m_SizeInInch { get; set; } = 0.5f;

    /// <summary>The offset of the control's middle from its corner of the screen, in inches.</summary>
    public Vector2 m_OffSetInInch { get; set; }

    /// <summary>Whether the size and the offset are applied at the start.</summary>
    public bool m_autoApply { get; set; }

    public void ApplyValues()
    {
        if (Object.Get<TouchControl>() is not { } control)
            return;
        var size = Window.DotsPerInch * m_SizeInInch;
        control.Size = size;
        control.Offset = Window.DotsPerInch * m_OffSetInInch;
        if (control is TouchStick stick)
        {
            stick.KnobSize = size * k_KnobShare;
            stick.KnobRange = size * k_KnobRangeShare;
        }
    }

    protected override void OnFirstFrame()
    {
        if (m_autoApply)
            ApplyValues();
    }
}
