namespace Ironvale.Engine.Objects;

/// <summary>So much at once, and so much more with each second of real time.</summary>
public sealed class Allowance
{
    private double left = double.PositiveInfinity;
    private double since = Clock.RealTime;

    /// <summary>What there is at first, and never more.</summary>
    public double Most { get; set; }

    /// <summary>How fast it comes back.</summary>
    public double PerSecond { get; set; }

    /// <summary>False, and nothing is taken, when there isn't enough.</summary>
    public bool Take(double amount = 1)
    {
        left = Math.Min(Most, left + (Clock.RealTime - since) * PerSecond);
        since = Clock.RealTime;
        if (left < amount)
            return false;
        left -= amount;
        return true;
    }
}
