using Ironvale.Peers;

namespace Ironvale.Bench.Online;

/// <summary>
/// On each map, changed clients try to get through or into walls, in all the ways of <see cref="Intrusion"/>. "-places" sets at how
/// many walls of each map they do so, and "-map" selects a single map by its number.
/// </summary>
public sealed class Walls : Measurement
{
    public override string Question => "Do walls hold changed clients on a match server?";

    public override void Run()
    {
        var map = Option("-map", -1);
        for (var i = 0; i < OnlinePeer.Maps.Length; i++)
        {
            if (map >= 0 && map != i)
                continue;
            using var siege = new Siege(i);
            var results = siege.Run(Option("-places", 200));
            Console.WriteLine($"  {OnlinePeer.Maps[i]}: {results.Count} attempts");
            foreach (var way in results.GroupBy(static result => result.Way))
            {
                Console.WriteLine(
                    $"    {way.Key,-32} {way.Count(static one => one.IsThrough),4} through, {way.Count(static one => one.IsInside),4} "
                        + $"inside, {way.Count(static one => one.IsBlamed),4} blamed");
                foreach (var one in way.Where(static one => one.IsThrough || one.IsInside).Take(3))
                    Console.WriteLine($"      {one.Where}{(one.IsThrough ? " through" : "")}{(one.IsInside ? " inside" : "")}");
            }
        }
    }

    /// <summary>The server of a match without bots, to which the changed clients are connected.</summary>
    private sealed class Siege : PeerWorld
    {
        private readonly Peer server;

        public Siege(int map)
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
            return server.Get(() => Besiegers.Results);
        }
    }
}
