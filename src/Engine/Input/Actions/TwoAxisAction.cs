namespace Ironvale.Engine.Input;

/// <summary>Combines four actions into a direction: x right, y up, each from -1 to 1.</summary>
public sealed class TwoAxisAction(ButtonAction left, ButtonAction right, ButtonAction down, ButtonAction up)
{
    public ButtonAction Left { get; } = left;
    public ButtonAction Right { get; } = right;
    public ButtonAction Down { get; } = down;
    public ButtonAction Up { get; } = up;

    /// <summary><see cref="IsHeld"/> is true while X or Y is farther from 0 than this.</summary>
    public float StateThreshold { get; set; }

    public float X => Right.Value - Left.Value;

    public float Y => Up.Value - Down.Value;

    public Vector2 Value => new(X, Y);

    public bool IsHeld => Math.Abs(X) > StateThreshold || Math.Abs(Y) > StateThreshold;
}
