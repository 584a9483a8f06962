/*
 * Runs a server and two clients as separate peers over a network that delays and drops packets,
 * and compares what they see. Code reaches a peer through Do and Get, and between these calls the
 * shared time is stepped so that messages can travel. Each peer describes its equipment as text,
 * and the clients' texts must equal that of the server.
 */
using Ironvale.Combat.Items;
using Ironvale.Content.Aircraft;
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>Tests what clients see of aircraft and equipment when the network is slow and loses packets.</summary>
public class SkyMatchTests : PeerWorld
{
    [Fact]
    public void Every_client_also_one_that_joins_late_sees_aircraft_and_equipment_and_none_of_them_stays()
    {
        Network.Delay = 0.06;
        Network.Jitter = 0.04;
        Network.Loss = 0.1;
        var server = Add("server");
        var alice = Add("alice");
        server.Do(static () => Airfield.Match.Serve());
        alice.Do(static () => Airfield.Match.Join());
        // With delay and loss, the time a join takes is not fixed, so the test waits until the
        // client owns its one object.
        StepUntil(() => alice.Get(static () => NetClient.Connection!.Owned.Count == 1));
        server.Do(static () =>
        {
            Airfield.Launch(ArtefactType.MgStand, new Vector3(-9, 0, 0));
            Airfield.Launch(ArtefactType.TurretMissile, new Vector3(-3, 0, 0));
            Airfield.Launch(ArtefactType.Drone, new Vector3(27, 0, -24));
            SmallMatch.Spawn(AttackHelicopter.Template, new Vector3(-30, 0, 30));
        });
        StepFor(5);
        // Bob joins 5 s after the launches, so he has to learn of the units from what the server
        // sends to a newcomer.
        var bob = Add("bob");
        bob.Do(static () => Airfield.Match.Join());
        StepUntil(() => bob.Get(static () => NetClient.Connection!.Owned.Count == 1));
        StepFor(2);
        var seen = server.Get(static () => Airfield.Describe());
        // One line for each of the four units launched above; without this check, three equally
        // empty texts would pass.
        Assert.Equal(4, seen.Split('\n').Length);
        Assert.Equal(seen, alice.Get(static () => Airfield.Describe()));
        Assert.Equal(seen, bob.Get(static () => Airfield.Describe()));
        var left = server.Get(static () => Airfield.TimeLeft());
        // The remaining time may differ by 1.5 s between server and client, as it runs on while
        // messages are under way.
        Assert.InRange(bob.Get(static () => Airfield.TimeLeft()), left - 1.5f, left + 1.5f);

        server.Do(static () => Airfield.RemoveAll());
        StepFor(4);
        // The same two objects must remain on every peer, so a client that missed a removal is
        // found out.
        foreach (var peer in new[] { server, alice, bob })
            Assert.Equal(2, peer.Get(static () => Airfield.CountAll()));
    }
}
