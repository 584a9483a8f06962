/*
 * Spawns and removes an object twice over a simulated network and compares the notes that server
 * and client keep, so that a reused object is started and reset once per use.
 */
using Ironvale.Peers;

namespace Ironvale.Tests.Net;

public class NetworkLifeTests : PeerWorld
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_peer_starts_and_resets_an_object_once_for_each_use(bool withClient)
    {
        var server = Add("server");
        var alice = Add("alice");
        server.Do(() => Convoy.Match.Serve(withClient));
        alice.Do(() => Convoy.Match.Join());
        StepFor(0.2);
        for (var use = 0; use < 2; use++)
        {
            server.Do(() => Convoy.Spawn());
            StepFor(0.2);
            server.Do(() => Convoy.Remove());
            StepFor(0.2);
        }
        // With withClient the server is a client too, yet its notes must be the same: no second
        // start for the client role.
        Assert.Equal("start on server, reset, start on server, reset", server.Get(() => Convoy.Notes()));
        Assert.Equal("start, reset, start, reset", alice.Get(() => Convoy.Notes()));
    }
}
