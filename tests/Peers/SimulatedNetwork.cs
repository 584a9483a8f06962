namespace Ironvale.Peers;

/// <summary>
/// Connects the simulated devices of a test in game time. It behaves like a reliable, ordered transport on a bad line: a lost
/// packet arrives later, and all that follow it wait. Packets that are sent only once are dropped when they are lost or
/// overtaken. A server is found by its port alone.
/// </summary>
public sealed class SimulatedNetwork
{
    /// <summary>The seconds of silence after which both ends end a connection, or an attempt to connect fails.</summary>
    public const double TimeOut = 5;

    private readonly Random random = new(1);
    private readonly List<SimulatedPort> ports = [];
    private readonly List<SimulatedLink> links = [];

    /// <summary>The least number of seconds that a packet takes from one device to the other.</summary>
    public double Delay { get; set; }

    /// <summary>The most seconds that are added to the delay, drawn for each packet.</summary>
    public double Jitter { get; set; }

    /// <summary>The share of packets that get lost, from 0 to just below 1.</summary>
    public double Loss { get; set; }

    internal double Now { get; private set; }

    /// <summary>Makes a port for one transport of a device.</summary>
    internal (Mailbox ToNetwork, Mailbox FromNetwork) Open(SimulatedCable cable)
    {
        var port = new SimulatedPort(cable);
        ports.Add(port);
        return (port.FromPeer, port.ToPeer);
    }

    internal void Advance(double seconds)
    {
        Now += seconds;
        foreach (var port in ports.ToArray())
        {
            while (port.FromPeer.TryDequeue(out var signal))
                Handle(port, signal);
            port.Attempts.RemoveAll(attempt => TryConnect(port, attempt));
        }
        foreach (var link in links)
            link.Advance(Now, seconds);
        links.RemoveAll(link => link.IsOver);
    }

    /// <summary>The time at which a packet that is sent now arrives.</summary>
    internal double DrawArrival()
    {
        var arrival = Now + Delay + Jitter * random.NextDouble();
        while (random.NextDouble() < Loss)
            arrival += 2 * Delay + 0.05;
        return arrival;
    }

    /// <summary>The time at which a packet arrives that isn't sent again if it gets lost.</summary>
    internal double DrawOnlyArrival() => Now + Delay + Jitter * random.NextDouble();

    private void Handle(SimulatedPort port, Signal signal)
    {
        switch (signal.Kind)
        {
            case "listen":
                port.Number = signal.Number;
                port.MaxLinks = signal.Link;
                break;
            case "connect":
                port.Attempts.Add(new Attempt(signal.Link, signal.Number, Now));
                break;
            case "send":
                links.Find(link => link.Joins(port, signal.Link))?.Send(port, signal.Packet, this);
                break;
            case "send once" when random.NextDouble() >= Loss:
                links.Find(link => link.Joins(port, signal.Link))?.SendOnce(port, signal.Packet, this);
                break;
            case "leave":
                links.Find(link => link.Joins(port, signal.Link))?.End("Left");
                break;
            case "close":
                links.FindAll(link => link.Joins(port)).ForEach(link => link.End("Left"));
                ports.Remove(port);
                break;
        }
    }

    private bool TryConnect(SimulatedPort port, Attempt attempt)
    {
        var server = ports.Find(other => other.Number == attempt.Number && other.MaxLinks > 0);
        if (server is null || server.Cable.IsPulled || port.Cable.IsPulled)
        {
            if (Now - attempt.Since < TimeOut)
                return false;
            port.ToPeer.Enqueue(("NoAnswer", attempt.Link, [], "", 0));
            return true;
        }
        if (links.Count(link => link.Joins(server)) >= server.MaxLinks)
        {
            port.ToPeer.Enqueue(("Refused", attempt.Link, [], "", 0));
            return true;
        }
        links.Add(new SimulatedLink(port, attempt.Link, server, server.Accept(), this));
        return true;
    }
}
