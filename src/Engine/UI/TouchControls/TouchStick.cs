using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>A stick on the touch screen. It consists of a ring and a knob that follows the finger.</summary>
public sealed class TouchStick : TouchControl
{
    public PadStick Stick { get; set; }

    /// <summary>The rectangle of the knob, which is a child in the centre of the ring.</summary>
    public UiRect? Knob { get; set; }

    /// <summary>The distance in pixels at which the stick is fully pushed. The knob can't go farther.</summary>
    public float KnobRange { get; set; } = 40;

    /// <summary>The width and height of the knob in pixels.</summary>
    public float KnobSize
    {
        get => (Knob?.Width ?? 0) * Scale;
        set => Knob?.Size = new Vector2(value / Scale);
    }

    private protected override float Reach => 1.5f;

    private protected override void Hold(Vector2 fromMiddle)
    {
        var push = fromMiddle / KnobRange;
        if (push.LengthSquared() > 1)
            push = Vector2.Normalize(push);
        Push(push);
    }

    private protected override void LetGo() => Push(default);

    private void Push(Vector2 push)
    {
        Knob?.AnchoredPosition = push * KnobRange / Scale;
        InputFeed.Push(InputDevices.Touch, Stick, push);
    }
}
