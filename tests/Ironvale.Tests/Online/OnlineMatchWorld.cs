/*
 * Brings four peers to the point where both players have a tank, so that derived tests can begin
 * inside a running match. The constructor takes the peers through start, login, map, room and
 * join, and waits after a stage until its result is visible, because the next one builds on it.
 * Code for a peer goes through Do, and answers come back through Get.
 */
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Online;

/// <summary>
/// A master server, a match server and two players in an online match. They run the whole program in stepped time.
/// </summary>
public abstract class OnlineMatchWorld : PeerWorld
{
    protected readonly Peer server;
    protected readonly Peer ann;
    protected readonly Peer ben;

    protected OnlineMatchWorld()
    {
        var master = Add("master");
        master.Do(() => Internet.StartMaster());
        server = Add("server");
        ann = Add("ann");
        ben = Add("ben");
        Peer[] programs = [server, ann, ben];
        foreach (var peer in programs)
        {
            var name = peer.Name;
            peer.Do(() => Internet.Start(name));
        }
        StepUntil(() => programs.All(static peer => peer.Get(() => Front.IsInMenu)));
        foreach (var peer in programs)
            peer.Do(() => Internet.Connect());
        StepUntil(() => programs.All(static peer => peer.Get(() => Internet.IsLoggedIn)));
        server.Do(() => Internet.LoadMatch());
        StepUntil(() => server.Get(() => Internet.IsOnMap));
        server.Do(() => Internet.ServeMatch());
        // The room id is negative until the room exists, and the players need the real one to
        // join.
        StepUntil(() => server.Get(() => Internet.RoomId) >= 0);
        var room = server.Get(() => Internet.RoomId);
        foreach (var peer in new[] { ann, ben })
            peer.Do(() => Internet.Join(room));
        StepUntil(() => ann.Get(() => Internet.HasTank) && ben.Get(() => Internet.HasTank), 30);
    }
}
