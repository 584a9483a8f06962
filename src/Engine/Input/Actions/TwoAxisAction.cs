namespace Ironvale.Engine.Input;

/// <summary>Four actions read as one direction: x right, y up, each from -1 to 1.</summary>
public sealed class TwoAxisAction(ButtonAction left, ButtonAction right, ButtonAction down, ButtonAction up)
{
    public ButtonAction Left { get; } = left;
    public ButtonAction Right { get; } = right;
    public ButtonAction Down { get; } = down;
    public ButtonAction Up { get; } = up;

    /// <summary>How far it must be pushed to count as <see cref="IsHeld"/>.</summary>
    public float StateThreshold { get; set; }

    public float X => Right.Value - Left.Value;

    public float Y => Up.Value - Down.Value;

    public Vector2 Value => new(X, Y);

    public bool IsHeld => Math.Abs(X) > StateThreshold || Math.Abs(Y) > StateThreshold;
}
