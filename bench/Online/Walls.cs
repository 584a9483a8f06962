using Ironvale.Peers;

namespace Ironvale.Bench.Online;

/// <summary>
/// On each map, changed clients try to get through or into walls, in all the ways of <see cref="Intrusion"/>. "-places" sets at
/// how many walls of each map they do so. Walls that stop no honest vehicle don't count.
/// </summary>
public sealed class Walls : FaultSearch
{
    public override string Question => "Do walls hold changed clients on a match server?";

    protected override void Search(string map)
    {
        using var siege = new Siege(map);
        var results = siege.Run(Option("-places", 200));
        Report("attempts", results.Count, "");
        foreach (var way in results.GroupBy(static result => result.Way))
        {
            var faults = way.Where(static one => one.IsThrough || one.IsInside).ToList();
            ReportFaults($"{way.Key}, {way.Count(static one => one.IsBlamed)} blamed", faults.Count);
            foreach (var one in faults.Take(3))
                Console.WriteLine($"      {one.Where}{(one.IsThrough ? " through" : "")}{(one.IsInside ? " inside" : "")}");
        }
    }

    /// <summary>The server of a match without bots, to which the changed clients are connected.</summary>
    private sealed class Siege : PeerWorld
    {
        private const double Frame = 1.0 / 60;

        private readonly Peer server;

        public Siege(string map)
        {
            server = Add("server");
            server.Do(() => OnlinePeer.Start());
            StepUntil(() => server.Get(() => OnlinePeer.IsInMenu), 30);
            server.Do(() => OnlinePeer.GoToMap(map, 0, Besiegers.Count, Besiegers.Count));
            StepUntil(() => server.Get(() => OnlinePeer.IsOnMap), 60);
            server.Do(() => OnlinePeer.Serve());
            StepFor(0.5);
        }

        public List<IntrusionResult> Run(int places)
        {
            server.Do(() => Besiegers.Begin(places));
            while (!server.Get(() => Besiegers.AreDone))
            {
                server.Do(() => Besiegers.Play());
                Step();
            }
            // What an honest vehicle gets over is no wall.
            server.Do(() => HonestDrive.Begin(
                [.. Besiegers.Results.Where(static one => one.IsThrough).Select(static one => one.Wall).Distinct()]));
            for (var left = HonestDrive.Longest; left > 0; left -= Frame)
            {
                server.Do(() => HonestDrive.Play());
                Step();
            }
            return server.Get(() => Besiegers.Results.ConvertAll(
                static one => one with { IsThrough = one.IsThrough && !HonestDrive.GotBehind(one.Wall) }));
        }
    }
}
