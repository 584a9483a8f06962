namespace Ironvale.Engine.Tweening;

/// <summary>How the speed of a change varies over its time.</summary>
public enum Ease
{
    /// <summary>Fast at first, then slowing down. Suits most changes.</summary>
    Out,

    Linear,

    /// <summary>Slow at first, then faster.</summary>
    In,

    InOut,

    /// <summary>Passes the end by a tenth and comes back.</summary>
    Overshoot,
}

public static class Eases
{
    /// <summary>
    /// The progress of the change after a share of its time. Both go from 0 to 1, but with <see cref="Ease.Overshoot"/> the
    /// progress exceeds 1 for a while.
    /// </summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        Ease.Out => t * (2 - t),
        Ease.Linear => t,
        Ease.In => t * t,
        Ease.InOut => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        Ease.Overshoot => 1 + (t - 1) * (t - 1) * (2.70158f * (t - 1) + 1.70158f),
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, null),
    };
}
