namespace Ironvale.Engine.Objects;

/// <summary>
/// Limits how often something may happen. Each time uses up units of a limited stock, which is refilled over real time.
/// </summary>
public sealed class Allowance
{
    private double left = double.PositiveInfinity;
    private double since = Clock.RealTime;

    /// <summary>The largest number of units, which is also the initial one.</summary>
    public double Most { get; set; }

    /// <summary>The units refilled per second.</summary>
    public double PerSecond { get; set; }

    /// <summary>How many units <see cref="Spend"/> can take at most when none are left.</summary>
    public double MostDebt { get; set; } = double.PositiveInfinity;

    /// <summary>
    /// Whether any units are left. <see cref="Spend"/> can take more than there are; then this is false until they have
    /// been refilled.
    /// </summary>
    public bool IsLeft => Refill() > 0;

    public bool IsFull => Refill() >= Most;

    public bool IsHalfFull => Refill() >= Most / 2;

    /// <summary>Takes units if there are enough. Returns false, and takes none, if there aren't.</summary>
    public bool Take(double amount = 1)
    {
        if (Refill() < amount)
            return false;
        left -= amount;
        return true;
    }

    /// <summary>Takes units even if there aren't enough.</summary>
    public void Spend(double amount) => left = Math.Max(-MostDebt, Refill() - amount);

    private double Refill()
    {
        left = Math.Min(Most, left + (Clock.RealTime - since) * PerSecond);
        since = Clock.RealTime;
        return left;
    }
}
