namespace Ironvale.Engine.Input;

/// <summary>A stick of a known device: two axes that share a dead zone in the middle.</summary>
public sealed class Stick
{
    private readonly Control[] halves;

    internal Stick(ReadOnlySpan<Control> halves) => this.halves = halves.ToArray();

    /// <summary>From -1 to 1, x right and y up, the dead zone taken off.</summary>
    public Vector2 Value => new(halves[1].Value - halves[0].Value, halves[3].Value - halves[2].Value);

    /// <summary>How far from the middle, 0 to 1, it starts to count.</summary>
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
