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

    /// <summary>False after <see cref="Spend"/> until what was missing has come back.</summary>
    public bool IsLeft => Refill() > 0;

    public bool IsFull => Refill() >= Most;

    /// <summary>False, and nothing is taken, when there isn't enough.</summary>
    public bool Take(double amount = 1)
    {
        if (Refill() < amount)
            return false;
        left -= amount;
        return true;
    }

    /// <summary>Takes what has been used already, whether or not there is enough.</summary>
    public void Spend(double amount) => left = Refill() - amount;

    private double Refill()
    {
        left = Math.Min(Most, left + (Clock.RealTime - since) * PerSecond);
        since = Clock.RealTime;
        return left;
    }
}
