using System.Net;

namespace Ironvale.Online.Discovery;

/// <summary>
/// Decides which announcements on the local network are read. Anybody there can send thousands in a second, which would keep the
/// device busy. The others are dropped before any work is done for them.
/// </summary>
internal sealed class Earshot
{
    // Each game is announced once a second, and one machine can host several.
    private const int k_mostOfAddress = 8;

    // So many announcements are read in one round, and half of them only from addresses that haven't been heard in it. So a
    // stranger with many addresses can't keep a friend's game from being found.
    private const int k_most = 480;

    private readonly Dictionary<IPAddress, int> m_heard = [];
    private int m_count;
    private double m_end;

    /// <summary>Whether to read an announcement that has just arrived from an address.</summary>
    public bool Hears(IPAddress address)
    {
        if (Clock.RealTime >= m_end)
            BeginRound();
        var before = m_heard.GetValueOrDefault(address);
        if (before >= k_mostOfAddress || m_count >= (before == 0 ? k_most : k_most / 2))
            return false;
        m_heard[address] = before + 1;
        m_count++;
        return true;
    }

    /// <summary>
    /// Begins anew, after about a second. If more addresses send than can be heard in a round, only the first ones are. Rounds of
    /// different length let each address be among them now and then.
    /// </summary>
    private void BeginRound()
    {
        m_heard.Clear();
        m_count = 0;
        m_end = Clock.RealTime + 0.5 + Random.Shared.NextDouble();
    }
}
