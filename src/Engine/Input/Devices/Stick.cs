namespace Ironvale.Engine.Input;

/// <summary>A stick of an input device. Both axes share a circular dead zone.</summary>
public sealed class Stick
{
    private readonly Control[] halves;

    internal Stick(ReadOnlySpan<Control> halves) => this.halves = halves.ToArray();

    /// <summary>The position from -1 to 1, x right and y up, after the dead zone has been subtracted.</summary>
    public Vector2 Value => new(halves[1].Value - halves[0].Value, halves[3].Value - halves[2].Value);

    /// <summary>The distance from the middle, from 0 to 1, up to which the stick counts as at rest.</summary>
    public float LowerDeadZone { get; set; } = 0.2f;

    internal bool CanTake(Vector2 raw)
    {
        var push = WithoutDeadZone(raw);
        return halves[0].CanTake(-push.X) && halves[1].CanTake(push.X) && halves[2].CanTake(-push.Y) && halves[3].CanTake(push.Y);
    }

    internal void Set(Vector2 raw)
    {
        var push = WithoutDeadZone(raw);
        halves[0].Set(Math.Max(0, -push.X));
        halves[1].Set(Math.Max(0, push.X));
        halves[2].Set(Math.Max(0, -push.Y));
        halves[3].Set(Math.Max(0, push.Y));
    }

    private Vector2 WithoutDeadZone(Vector2 raw)
    {
        var length = raw.Length();
        if (length <= LowerDeadZone || LowerDeadZone >= 1)
            return default;
        return raw / length * Math.Min(1, (length - LowerDeadZone) / (1 - LowerDeadZone));
    }
}
