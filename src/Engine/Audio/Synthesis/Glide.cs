namespace Ironvale.Engine.Audio.Synthesis;

/// <summary>
/// A value that may change during a sound: a number, a function of the seconds since the start, or one of the curves that this
/// type creates.
/// </summary>
public readonly struct Glide
{
    private readonly float constant;
    private readonly Func<float, float>? change;

    private Glide(float constant, Func<float, float>? change)
    {
        this.constant = constant;
        this.change = change;
    }

    public static implicit operator Glide(float constant) => new(constant, null);

    public static implicit operator Glide(Func<float, float> change) => new(0, change);

    /// <summary>Changes linearly from one value to another, which it then keeps.</summary>
    public static Glide Line(float from, float to, float seconds) => new(0, t => from + (to - from) * Math.Min(1, t / seconds));

    /// <summary>Changes exponentially, which sounds like an even change of pitch. Neither value may be 0.</summary>
    public static Glide Slide(float from, float to, float seconds) =>
        new(0, t => from * MathF.Pow(to / from, Math.Min(1, t / seconds)));

    /// <summary>Swings around a middle value.</summary>
    public static Glide Wobble(float middle, float depth, float perSecond) =>
        new(0, t => middle + depth * MathF.Sin(MathF.Tau * perSecond * t));

    public float At(float seconds) => change?.Invoke(seconds) ?? constant;
}
