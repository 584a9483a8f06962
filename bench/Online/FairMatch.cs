/*
 * Plays one match between simulated peers, a server and four players, and measures how many of the
 * hits that players see are confirmed by the server. The constructor brings all peers through the
 * menu onto the map, starts the server, lets the players join one by one, and only then worsens
 * the network. Play then steps all peers together, collects hits from the players and wounds from
 * the server, and compares the two lists at the end.
 */
using Ironvale.Match;
using Ironvale.Peers;

namespace Ironvale.Bench.Online;

/// <summary>One match of four honest players, and some bots, on a bad network connection.</summary>
internal sealed class FairMatch : PeerWorld
{
    private const int Players = 4;
    private const int Places = 6;
    private const double Frame = 1.0 / 60;

    // The longest time in seconds between a hit on a screen and its damage on the server.
    private const double Late = 0.6;
    private const double LongestMatch = 900;

    private readonly int number;
    private readonly Peer server;
    private readonly List<Peer> players = [];

    public FairMatch(int number)
    {
        this.number = number;
        var maps = FaultSearch.BattleMaps;
        var map = Map = maps[number % maps.Count];
        server = Add("server");
        for (var i = 0; i < Players; i++)
            players.Add(Add($"player {i}"));
        Peer[] all = [server, .. players];
        foreach (var peer in all)
            peer.Do(() => OnlinePeer.Start());
        StepUntil(() => all.All(static peer => peer.Get(() => OnlinePeer.IsInMenu)), 30);
        // The map changes with each match and the mode after each round of maps: with 5 maps,
        // match 7 gets map 2 and mode 1.
        var mode = number / maps.Count;
        foreach (var peer in all)
            peer.Do(() => OnlinePeer.GoToMap(map, mode, Players, Places));
        StepUntil(() => all.All(static peer => peer.Get(() => OnlinePeer.IsOnMap)), 60);
        server.Do(() => OnlinePeer.Serve());
        for (var i = 0; i < Players; i++)
        {
            // Seeds don't overlap between matches: match 3 uses 12 to 15. Play computes the same
            // seed for the same player.
            var (client, seed) = (i, number * Players + i);
            var vehicle = players[i].Get(() => OnlinePeer.Join(seed));
            StepFor(0.3);
            server.Do(() => OnlinePeer.GiveTank(client, vehicle));
        }
        Network.Delay = 0.08;
        Network.Jitter = 0.02;
        Network.Loss = 0.02;
    }

    public string Map { get; }

    public FairMatchResult Play()
    {
        var result = new FairMatchResult();
        var hits = new List<OnlineHit>();
        var wounds = new List<OnlineHit>();
        StepUntil(() => server.Get(() => OnlinePeer.State == GameState.Playing), 60);
        var frames = 0;
        for (; frames * Frame < LongestMatch && !server.Get(() => OnlinePeer.IsOver); frames++)
        {
            // Hits and wounds are stamped with this same time, so that they can be compared later.
            var now = frames * Frame;
            for (var i = 0; i < Players; i++)
            {
                var seed = number * Players + i;
                hits.AddRange(players[i].Get(() => OnlinePeer.Play(seed, now)));
            }
            Advance(result);
            wounds.AddRange(server.Get(() => OnlinePeer.Watch(now)));
            if (frames % 60 == 0)
                result.Faults = Math.Max(result.Faults, server.Get(() => OnlinePeer.Faults));
        }
        result.Minutes = frames * Frame / 60;
        result.Placed = players.Sum(static player => player.Get(() => OnlinePeer.Placed));
        foreach (var hit in hits)
        {
            // A hit at 10.0 s matches wounds of the same victim between 9.4 and 10.6 s, both ends
            // excluded.
            var near = wounds.FindAll(wound => wound.Victim == hit.Victim && Math.Abs(wound.Time - hit.Time) < Late);
            // Another player destroyed the tank first.
            if (near.Exists(wound => wound.IsDeath && wound.Shooter != hit.Shooter))
                continue;
            // Hits skipped above count neither as seen nor as counted, so they don't change the
            // ratio.
            result.Seen++;
            if (near.Exists(wound => wound.Shooter == hit.Shooter))
                result.Counted++;
        }
        result.Complaints.AddRange(server.Complaints);
        return result;
    }

    private void Advance(FairMatchResult result)
    {
        try
        {
            Step();
        }
        catch (PeerException e)
        {
            // An error in a peer becomes a complaint, and the match goes on with the next frame.
            result.Complaints.Add(e.Message);
        }
    }
}
