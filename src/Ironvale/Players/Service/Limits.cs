namespace Ironvale.Players;

/// <summary>Counts something for each name or address, and allows only so much of it. Any thread can use it.</summary>
internal sealed class Limits(double most, double perHour)
{
    // Names that have all their allowance again are forgotten when there are this many.
    private const int ManyNames = 1000;

    private readonly Dictionary<string, Allowance> m_allowances = [];
    private int m_nextCleaning = ManyNames;

    public bool Take(string name, double amount = 1)
    {
        lock (m_allowances)
            return AllowanceOf(name).Take(amount);
    }

    public void GiveBack(string name)
    {
        lock (m_allowances)
            AllowanceOf(name).Spend(-1);
    }

    private Allowance AllowanceOf(string name)
    {
        if (m_allowances.TryGetValue(name, out var known))
            return known;
        if (m_allowances.Count >= m_nextCleaning)
        {
            foreach (var (old, allowance) in m_allowances)
            {
                if (allowance.IsFull)
                    m_allowances.Remove(old);
            }
            m_nextCleaning = Math.Max(ManyNames, 2 * m_allowances.Count);
        }
        return m_allowances[name] = new Allowance { Most = most, PerSecond = perHour / 3600 };
    }
}
