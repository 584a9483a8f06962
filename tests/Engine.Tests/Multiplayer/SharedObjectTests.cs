using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Objects of a dedicated server on the machines of its clients.</summary>
public class SharedObjectTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public SharedObjectTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Match.Serve());
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.1, 0.05, 0.1)]
    public void Everybody_sees_an_object_appear_change_and_go_and_a_latecomer_sees_the_same(double delay, double jitter, double loss)
    {
        (Network.Delay, Network.Jitter, Network.Loss) = (delay, jitter, loss);
        Join(alice, bob);
        server.Do(() => Match.Spawn("ann", new Vector3(1, 2, 3), turned: 90));
        StepFor(2);
        var shown = ("ann", 100, new Vector3(1, 2, 3), 90f, true);
        Assert.Equal([shown, shown], Look("ann", alice, bob));

        for (var health = 90; health > 0; health -= 10)
        {
            server.Do(() => Tank.Require("ann").Health.Value = health);
            StepFor(0.11);
        }
        server.Do(() => Tank.Require("ann").Driver.Value = "ben");
        var carol = Add("carol");
        Join(carol);
        StepFor(2);
        shown = ("ben", 10, new Vector3(1, 2, 3), 90f, true);
        Assert.Equal([shown, shown, shown], Look("ben", alice, bob, carol));

        var first = alice.Get(() => Tank.Require("ben").Object.Id);
        server.Do(() => Match.Remove("ben"));
        StepFor(2);
        Assert.Equal([false, false, false], Look("ben", alice, bob, carol).Select(tank => tank.IsActive));
        server.Do(() => Match.Spawn("cat", turned: 180));
        StepFor(2);
        shown = ("cat", 10, Vector3.Zero, 180f, true);
        Assert.Equal([shown, shown, shown], Look("cat", alice, bob, carol));
        Assert.Equal(first, alice.Get(() => Tank.Require("cat").Object.Id));
    }

    private static (string Driver, int Health, Vector3 At, float Turned, bool IsActive)[] Look(string driver, params Peer[] peers) =>
        [.. peers.Select(peer => peer.Get(() =>
        {
            var tank = Tank.Require(driver);
            return (tank.Driver.Value, tank.Health.Value, tank.Position, MathF.Round(Rotations.ToEuler(tank.Rotation).Y, 3), tank.Object.Active);
        }))];

    private void Join(params Peer[] peers)
    {
        foreach (var peer in peers)
            peer.Do(() => Match.Join());
        StepUntil(() => peers.All(peer => peer.Get(() => Match.News == "caught up")));
    }
}
