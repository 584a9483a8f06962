/*
 * Checks that shot-down cover stops blocking the way on the server, on a client that saw it fall
 * and on one that joined afterwards. The server spawns crates and damages them twice; each peer
 * then casts its own ray and looks up its own copy by net id.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat;

public class CoverTests : PeerWorld
{
    [Fact]
    public void Cover_that_falls_frees_the_way_on_every_peer_also_for_clients_that_join_later()
    {
        var server = Add("server");
        var alice = Add("alice");
        var bob = Add("bob");
        server.Do(static () => Skirmish.Match.Serve());
        alice.Do(static () => Join());
        StepFor(0.3);
        var cover = server.Get(static () => SmallMatch.Spawn(Cover.Crates, new Vector3(0, 0, 5)).Require<NetObject>().NetId);
        StepFor(0.3);

        // The first 30 damage must leave the crates standing and the second must fell them, so
        // their health has to lie above 30 and at most 60.
        server.Do(() => Hit(cover, 30));
        StepFor(0.5);
        Assert.True(server.Get(static () => IsInTheWay()) && alice.Get(static () => IsInTheWay()), "It fell too early.");

        server.Do(() => Hit(cover, 30));
        StepFor(0.5);
        bob.Do(static () => Join());
        StepFor(0.5);
        foreach (var peer in (Peer[])[server, alice, bob])
        {
            Assert.False(peer.Get(static () => IsInTheWay()), $"{peer.Name} still bumps into it.");
            Assert.True(
                peer.Get(() => NetObject.Find(cover)!.Object.Require<BreaksApart>().Ruin.ActiveInTree),
                $"{peer.Name} sees nothing of it.");
        }
    }

    private static void Join()
    {
        Skirmish.Match.Join();
        RegisterPoolNetwork.RegisterPrefab(Cover.Crates);
    }

    private static void Hit(uint cover, float damage) =>
        Skirmish.Get<HealthCustom>(cover).TakeDamage(damage, null, Weapon.TankShell);

    /// <summary>
    /// The ray runs 8 along Z at height 1, so it reaches past the crates at Z = 5.
    /// </summary>
    private static bool IsInTheWay() =>
        Probe.Ray(new Vector3(0, 1, 0), Vector3.UnitZ, 8, Layers.Everything, out _, triggers: false);
}
