using System.Net;

namespace Ironvale.Online.Discovery;

/// <summary>
/// Decides which announcements on the local network are read. Anybody there can send thousands in a second, which would keep the
/// device busy. The others are dropped before any work is done for them.
/// </summary>
internal sealed class Earshot
{
    // Each game is announced once a second, and one machine can host several.
    private const int k_perSecond = 8;

    // When so many addresses send, new ones must wait until another has been silent for a while.
    private const int k_mostAddresses = 60;
    private const double k_silence = 12;

    private readonly Dictionary<IPAddress, Voice> m_voices = [];

    /// <summary>Whether to read an announcement that has just arrived from an address.</summary>
    public bool Hears(IPAddress address)
    {
        if (!m_voices.TryGetValue(address, out var voice))
        {
            if (m_voices.Count >= k_mostAddresses)
                ForgetSilent();
            if (m_voices.Count >= k_mostAddresses)
                return false;
            m_voices.Add(address, voice = new Voice());
        }
        voice.Last = Clock.RealTime;
        return voice.Left.Take();
    }

    private void ForgetSilent()
    {
        foreach (var (address, voice) in m_voices)
        {
            // Removing entries from a dictionary in a loop is allowed.
            if (Clock.RealTime - voice.Last > k_silence)
                m_voices.Remove(address);
        }
    }

    private sealed class Voice
    {
        public Allowance Left { get; } = new() { Most = k_perSecond, PerSecond = k_perSecond };

        public double Last { get; set; }
    }
}
