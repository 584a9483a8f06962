using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// Knows all open connections by their address, and keeps them from using up the files that the process may open. When there are
/// too many, a newcomer takes the place of somebody whose address has the most. Any thread can use it.
/// </summary>
internal sealed class Crowd(int most, int mostOfHome)
{
    // Connections need some 20 kB of memory each, so there is a limit even if the process may open more files.
    private const int Most = 20_000;
    private const int MostOfHome = 1000;

    // The files that the rest of the program needs: databases, logs, and connections to its web page.
    private const int OtherFiles = 500;

    private readonly Lock _gate = new();
    private readonly Dictionary<IPAddress, List<Socket>> _homes = [];
    private int _count;

    public Crowd() : this(Math.Max(100, Math.Min(Most, MostFiles() - OtherFiles)), MostOfHome)
    {
    }

    /// <summary>Adds a connection. Returns false if its address has too many already.</summary>
    /// <param name="home">The address of the client.</param>
    /// <param name="client">The connection. It is closed if somebody else needs its place.</param>
    /// <param name="isTrusted">Whether the address may have any number, because it stands for many clients.</param>
    public bool Add(IPAddress home, Socket client, bool isTrusted = false)
    {
        lock (_gate)
        {
            var own = _homes.GetValueOrDefault(home) ?? [];
            if ((!isTrusted && own.Count >= mostOfHome) || (_count >= most && !MakeRoom(own.Count)))
                return false;
            own.Add(client);
            _homes[home] = own;
            _count++;
            return true;
        }
    }

    /// <summary>Must be called for each connection that has ended. Does nothing if it isn't in the list any more.</summary>
    public void Remove(IPAddress home, Socket client)
    {
        lock (_gate)
        {
            if (!_homes.TryGetValue(home, out var own) || !own.Remove(client))
                return;
            _count--;
            if (own.Count == 0)
                _homes.Remove(home);
        }
    }

    /// <summary>
    /// Closes the newest connection of the address with the most. Returns false if even that hasn't more than the newcomer's.
    /// </summary>
    private bool MakeRoom(int ofNewcomer)
    {
        var (home, fullest) = _homes.MaxBy(static one => one.Value.Count);
        if (fullest.Count <= ofNewcomer + 1)
            return false;
        var last = fullest[^1];
        Remove(home, last);
        last.Dispose();
        return true;
    }

    private static int MostFiles()
    {
        const string limits = "/proc/self/limits";
        const string title = "Max open files";
        if (!File.Exists(limits))
            return int.MaxValue;
        var line = File.ReadLines(limits).FirstOrDefault(static one => one.StartsWith(title, StringComparison.Ordinal));
        var number = line?[title.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0];
        return int.TryParse(number, CultureInfo.InvariantCulture, out var most) ? most : int.MaxValue;
    }
}
