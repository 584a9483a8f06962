/*
 * Carries signals between two ports by holding each one until its due time and then putting it
 * into the receiving port's queue. Each direction has its own Way, with one queue that keeps the
 * sending order and one for packets that may be dropped. Sending only fills these queues; Advance,
 * called as game time passes, empties them up to the present. Ending the link flushes them first
 * and then tells both ends why.
 */
namespace Ironvale.Peers;

/// <summary>One connection between two devices that a test simulates.</summary>
internal sealed class SimulatedLink
{
    private readonly Way toServer;
    private readonly Way toClient;
    private double silence;

    public SimulatedLink(SimulatedPort client, int clientLink, SimulatedPort server, int serverLink, SimulatedNetwork network)
    {
        toServer = new Way(server, serverLink);
        toClient = new Way(client, clientLink);
        var arrival = network.DrawArrival();
        toServer.Add(arrival, network.Now, ("opened", serverLink, [], "peer", 0));
        // The client learns of the connection one network delay after the server does.
        toClient.Add(arrival + network.Delay, network.Now, ("opened", clientLink, [], "peer", 0));
    }

    public bool IsOver { get; private set; }

    /// <summary>
    /// One pulled cable stops both directions.
    /// </summary>
    private bool IsCut => toServer.Port.Cable.IsPulled || toClient.Port.Cable.IsPulled;

    public bool Joins(SimulatedPort port) => !IsOver && (toServer.Port == port || toClient.Port == port);

    public bool Joins(SimulatedPort port, int link) =>
        !IsOver && ((toServer.Port == port && toServer.Link == link) || (toClient.Port == port && toClient.Link == link));

    public void Send(SimulatedPort from, byte[] packet, SimulatedNetwork network)
    {
        // A sender that isn't the client's port is taken to be the server's.
        var way = from == toClient.Port ? toServer : toClient;
        way.Add(network.DrawArrival(), network.Now, ("packet", way.Link, packet, "", 0));
    }

    public void SendOnce(SimulatedPort from, byte[] packet, SimulatedNetwork network)
    {
        var way = from == toClient.Port ? toServer : toClient;
        way.AddFleeting(network.DrawOnlyArrival(), network.Now, ("packet", way.Link, packet, "", 0));
    }

    /// <summary>
    /// Reports the reason to both ends, after the packets that are still on their way. With a cable pulled out, those are lost.
    /// </summary>
    public void End(string reason)
    {
        foreach (var way in new[] { toServer, toClient })
        {
            // An infinite limit makes every waiting packet due, so the partner gets them all
            // before the reason.
            if (!IsCut)
                way.Deliver(double.PositiveInfinity);
            way.Port.ToPeer.Enqueue((reason, way.Link, [], "", 0));
        }
        IsOver = true;
    }

    public void Advance(double now, double seconds)
    {
        if (IsOver)
            return;
        // Counts seconds without a break: plugging the cable in again resets it to 0. Packets sent
        // meanwhile stay queued and arrive on the next advance if their time has come.
        silence = IsCut ? silence + seconds : 0;
        if (silence > SimulatedNetwork.TimeOut)
            End("TimedOut");
        else if (!IsCut)
        {
            toServer.Deliver(now);
            toClient.Deliver(now);
        }
    }

    private sealed class Way(SimulatedPort port, int link)
    {
        private readonly Queue<(double Due, double Sent, Signal Signal)> inFlight = [];
        private readonly Queue<(double Due, double Sent, Signal Signal)> fleeting = [];
        private double lastDue;

        public SimulatedPort Port { get; } = port;

        public int Link { get; } = link;

        /// <summary>Adds a packet that arrives after all that this method has added before.</summary>
        public void Add(double due, double sent, Signal signal)
        {
            // Never earlier than the packet before. If one is due at 5.00 and the next is drawn
            // for 4.98, both are due at 5.00 and the queue keeps their order.
            lastDue = Math.Max(due, lastDue);
            inFlight.Enqueue((lastDue, sent, signal));
        }

        /// <summary>
        /// Adds a packet that isn't sent again if it gets lost. Earlier ones of this kind that it overtakes are dropped.
        /// </summary>
        public void AddFleeting(double due, double sent, Signal signal)
        {
            // With packets due at 1.02 and 1.05, a new one due at 1.03 removes the second. This
            // also keeps the queue sorted by due time.
            var kept = fleeting.Where(other => other.Due <= due).ToArray();
            fleeting.Clear();
            foreach (var one in kept)
                fleeting.Enqueue(one);
            fleeting.Enqueue((due, sent, signal));
        }

        public void Deliver(double until)
        {
            Deliver(inFlight, until);
            Deliver(fleeting, until);
        }

        private void Deliver(Queue<(double Due, double Sent, Signal Signal)> packets, double until)
        {
            // Looks only at the head, so it relies on both queues being in order of due time.
            while (packets.TryPeek(out var next) && next.Due <= until)
            {
                packets.Dequeue();
                var signal = next.Signal;
                // Replaces the sender's 0 with the planned travel time in milliseconds: sent at
                // 2.00 and due at 2.05 gives 50. Time spent waiting for a cable isn't included.
                signal.Number = (int)Math.Round((next.Due - next.Sent) * 1000);
                Port.ToPeer.Enqueue(signal);
            }
        }
    }
}
