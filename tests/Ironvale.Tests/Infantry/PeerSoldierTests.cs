/*
 * Runs a server and two clients, alice and bob, as separate peers in one test and compares what
 * each shows of the same soldiers. Work is sent to a peer with Do and read back with Get, because
 * static state such as Soldier.s_Soldiers belongs to each peer; Step and StepFor move the whole
 * world on. Several tests spawn on the server, let that arrive, and only then worsen the line
 * through Network. Objects are addressed by net ids, which follow the order of spawning from 1.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Infantry;
using Ironvale.Peers;
using Ironvale.Tests.Net;

namespace Ironvale.Tests.Infantry;

/// <summary>Soldiers as other machines show them.</summary>
public class PeerSoldierTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public PeerSoldierTests()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(() => Platoon.Match.Serve());
        // Alice joins before bob, which makes her the client that SpawnRam gives the ram to. Her
        // wiretap goes in before she joins, so that it can note the first messages too.
        alice.Do(() =>
        {
            Wiretap.Install();
            Platoon.Match.Join();
        });
        bob.Do(() => Platoon.Match.Join());
        StepFor(0.3);
    }

    /// <summary>
    /// A soldier is component 14 of its object. Updates begin with the net id, the component, a 0 and the mask of changes.
    /// </summary>
    [Fact]
    public void The_state_of_a_soldier_has_this_form()
    {
        var voice = server.Get(() =>
        {
            var soldier = Platoon.Spawn(SoldierType.Pilot, Weapon.Pistol);
            return soldier.soldierDefinition.personality.Count;
        });
        Assert.Equal(2, voice);
        StepFor(0.05);
        var spawned = Sent(0, 3)[0];
        // A pistol, model 27, no object for the pistol yet, one of two voices; four floats, three numbers and a place, all 0; the
        // soldier is active.
        Assert.Matches("171BFBFFFFFFFF0[01]00000000000000" + new string('0', 24) + "02$", spawned);

        StepFor(0.5);
        // With the notes emptied, Single below finds the one update caused by the next change, and
        // fails if there are more.
        alice.Do(() => Wiretap.Notes.Clear());
        server.Do(() => Platoon.Get(1).CurrentAnimation = 4);
        StepFor(0.3);
        Assert.Equal("010E00F41004", Sent(0, 6).Single(static update => update.StartsWith("010E")));

        alice.Do(() => Wiretap.Notes.Clear());
        server.Do(() => Platoon.Get(1).PlayAudioGoGo());
        server.Do(() => Platoon.Get(1).ActivateSoldier(false));
        StepFor(0.3);
        Assert.Equal("FB7A1A8D4901", Sent(1, 2).Single());
        Assert.Equal("010E00F9371000", Sent(0, 6).Single(static update => update.StartsWith("010E")));
        Assert.False(alice.Get(() => Platoon.Get(1).Object.Active));
    }

    [Fact]
    public void All_peers_agree_on_which_soldiers_stand_lie_or_are_dead()
    {
        Network.Delay = 0.08;
        Network.Jitter = 0.03;
        Network.Loss = 0.05;
        server.Do(() =>
        {
            for (var i = 0; i < 10; i++)
            {
                var isRobber = i % 2 == 1;
                Platoon.Spawn(
                    isRobber ? SoldierType.Terrorist : SoldierType.Military, Weapon.randomForSoldier,
                    new Vector3(isRobber ? 9 : -9, 0, i * 2 - 10), thinks: true);
            }
        });
        var sights = new HashSet<string>();
        // Each round lets them fight for 5 seconds, stops the trees and waits for calm, since
        // devices can only agree once nothing is under way. The trees start again at the end of
        // the round.
        for (var i = 0; i < 6; i++)
        {
            StepFor(5);
            server.Do(() => Platoon.Freeze());
            var truth = WaitForCalm();
            // Cuts off the net id and the kind: "3 id, Pistol, dead, fallen" becomes " Pistol,
            // dead, fallen". The check after the loop makes sure that a body was among those
            // compared.
            sights.UnionWith(truth.Select(static line => line[(line.IndexOf(',') + 1)..]));
            Assert.Equal(truth, alice.Get(() => Platoon.Describe()));
            Assert.Equal(truth, bob.Get(() => Platoon.Describe()));
            AssertPlaces(heads: false, within: 0.5f);
            AssertPlaces(heads: true, within: 0.6f);
            server.Do(() => Soldier.s_Soldiers.ForEach(static soldier => soldier.behaviorTree.Start()));
        }
        Assert.Contains(sights, static sight => sight.EndsWith("dead, fallen"));
    }

    /// <summary>Waits until no soldier has moved, fallen or got up for a second.</summary>
    private List<string> WaitForCalm()
    {
        while (true)
        {
            var before = server.Get(() => Platoon.Describe());
            var places = server.Get(() => Platoon.Places(heads: true));
            StepFor(1);
            var after = server.Get(() => Platoon.Describe());
            // Equal descriptions mean the same soldiers in the same order, so Zip pairs each head
            // with itself a second later.
            if (before.SequenceEqual(after)
                && places.Zip(server.Get(() => Platoon.Places(heads: true)))
                    .All(static two => Vector3.Distance(two.First, two.Second) < 0.1f))
                return after;
        }
    }

    [Fact]
    public void The_driver_sees_a_soldier_fall_at_once_and_the_other_players_soon_after()
    {
        server.Do(() =>
        {
            Platoon.Spawn(SoldierType.RiotCop, Weapon.none, new Vector3(0, 0, 6));
            Platoon.SpawnRam(Vector3.Zero);
        });
        StepFor(1);
        Network.Delay = 0.15;
        for (var i = 0; i < 60 && !alice.Get(() => Platoon.Get(1).inRagdoll); i++)
        {
            alice.Do(() => Platoon.Drive(2, 8));
            Step();
        }
        // Alice's device lets the soldier fall at the impact; the news needs 0.15 seconds to the
        // server and as long again to bob, well under the 0.9 waited next.
        Assert.Equal((true, false, false), Fallen());
        StepFor(0.9);
        Assert.Equal((true, true, true), Fallen());
        var health = server.Get(() => Platoon.Get(1).health.currentHealth);
        Assert.InRange(health, 1, 7);
        StepFor(10);
        Assert.Equal((false, false, false), Fallen());
        Assert.Equal(health, alice.Get(() => Platoon.Get(1).health.currentHealth), 0.1f);
        AssertPlaces(heads: true, within: 0.4f);

        (bool Alice, bool Server, bool Bob) Fallen() => (
            alice.Get(() => Platoon.Get(1).inRagdoll), server.Get(() => Platoon.Get(1).inRagdoll),
            bob.Get(() => Platoon.Get(1).inRagdoll));
    }

    [Fact]
    public void A_soldier_who_is_run_over_while_running_is_hurt_also_on_a_bad_line()
    {
        server.Do(() =>
        {
            Platoon.SpawnRam(new Vector3(0, 0, -16));
            for (var i = 0; i < 12; i++)
                Platoon.Spawn(SoldierType.RiotCop, Weapon.none, new Vector3(5, 0, 2.5f * i - 12));
        });
        StepFor(1);
        Network.Delay = 0.15;
        Network.Jitter = 0.05;
        Network.Loss = 0.1;
        // Handlers go only on soldiers that a device has already, so this follows the second in
        // which they arrive.
        server.Do(() => Platoon.CountRams());
        alice.Do(() => Platoon.CountRams());
        // The ram drives up and down at x = 0, while the soldiers cross from x = 5 to -5 and back.
        // It was spawned first here, so its net id is 1 and not 2.
        for (var leg = 0; leg < 6; leg++)
        {
            var isBack = leg % 2 == 1;
            server.Do(() => Platoon.Run(toRight: isBack));
            for (var i = 0; i < 220; i++)
            {
                alice.Do(() => Platoon.Drive(1, isBack ? -9 : 9));
                Step();
            }
        }
        StepFor(1);
        var seen = alice.Get(() => Platoon.Rams);
        // At least five hits are needed, or two counts of 0 would pass as agreement.
        Assert.InRange(seen, 5, 100);
        Assert.Equal(seen, server.Get(() => Platoon.Rams));
    }

    [Fact]
    public void A_fall_that_only_the_driver_has_seen_ends_soon()
    {
        server.Do(() =>
        {
            Platoon.Spawn(SoldierType.RiotCop, Weapon.none, new Vector3(0, 0, 6));
            Platoon.SpawnRam(Vector3.Zero);
        });
        StepFor(1);
        // The server's answer takes almost two seconds.
        Network.Delay = 0.9;
        for (var i = 0; i < 60 && !alice.Get(() => Platoon.Get(1).inRagdoll); i++)
        {
            alice.Do(() => Platoon.Drive(2, 8));
            Step();
        }
        // The last check comes 1.7 seconds after the fall, before an answer could be back after
        // twice 0.9, so alice's device ends the fall by itself.
        StepFor(1.3);
        Assert.True(alice.Get(() => Platoon.Get(1).inRagdoll));
        StepFor(0.4);
        Assert.False(alice.Get(() => Platoon.Get(1).inRagdoll));
        Assert.InRange(alice.Get(() => Platoon.Places(heads: true)[0]).Y, 1.2f, 2);
    }

    [Fact]
    public void Every_player_sees_a_soldier_who_got_up_walk_with_moving_legs()
    {
        server.Do(() => Platoon.Spawn(SoldierType.RiotCop, Weapon.none, new Vector3(-5, 0, 0)));
        StepFor(0.5);
        server.Do(() => Platoon.Get(1).ragdollManager.RagdollCharacter(pResetRagdoll: true, 1));
        StepFor(1);
        Assert.True(bob.Get(() => Platoon.Get(1).inRagdoll));
        StepFor(9);
        server.Do(() => Platoon.Run(toRight: true));
        StepFor(0.5);
        var feet = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            Step();
            feet.Add(bob.Get(() => Platoon.StepAhead(1)));
        }
        // StepAhead measures the foot against the soldier's own position, so gliding along with
        // stiff legs would give a spread near 0.
        Assert.InRange(feet.Max() - feet.Min(), 0.3f, 2);
    }

    /// <summary>
    /// Both lists are ordered by net id, so equal indexes mean the same soldier. A client that
    /// shows fewer soldiers than the server fails at the index.
    /// </summary>
    private void AssertPlaces(bool heads, float within)
    {
        var truth = server.Get(() => Platoon.Places(heads));
        foreach (var seen in (List<Vector3>[])[alice.Get(() => Platoon.Places(heads)), bob.Get(() => Platoon.Places(heads))])
        {
            for (var i = 0; i < truth.Count; i++)
                Assert.True(Vector3.Distance(truth[i], seen[i]) < within, $"{truth[i]:0.0} is seen at {seen[i]:0.0}");
        }
    }

    private string[] Sent(int channel, int id) => alice.Get(() => Wiretap.Bodies(channel, id));
}
