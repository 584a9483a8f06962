/*
 * Checks that what clients guess about items and what the server decides end up the same, although
 * messages come late or get lost. The constructor connects Alice and Bob and parks their vehicles
 * near Here. A typical test places an item on the server, waits until the clients know its network
 * id, moves a tank on a client and looks at once, while the server is still unaware. It then waits
 * for the server to confirm the guess or for the client to take it back, for which about 1.6
 * seconds are allowed. The last test sends raw messages instead, and compares descriptions of the
 * server's state before and after.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Items;

/// <summary>Tests items of a match with a server and its clients over a bad line.</summary>
public class ItemMatchTests : PeerWorld
{
    /// <summary>
    /// The items lie here, and distances that the server judges are measured from here. The tests
    /// use the origin as the place to send a tank when it should touch nothing.
    /// </summary>
    private static readonly Vector3 Here = new(30, 0, 0);

    private readonly Peer server;
    private readonly Peer alice;
    private readonly Peer bob;

    public ItemMatchTests()
    {
        // A message may be late or lost on the way, so most tests wait for a condition with
        // StepUntil. The pauses of 0.04 seconds are kept shorter than this delay, to look at a
        // client before the server can answer.
        Network.Delay = 0.06;
        Network.Jitter = 0.04;
        Network.Loss = 0.1;
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        server.Do(static () => Playground.Match.Serve());
        alice.Do(static () => Playground.Match.Join());
        bob.Do(static () => Playground.Match.Join());
        // The server moves the first object that each connection owns, so both vehicles must exist
        // by then.
        foreach (var peer in new[] { alice, bob })
            StepUntil(() => peer.Get(static () => NetClient.Connection!.Owned.Count == 1));
        // The server doesn't believe clients that reach things from afar, so the vehicles start near the place of the items.
        server.Do(static () =>
        {
            foreach (var one in NetServer.Connections)
                one.Owned.First().Object.Position = Here + new Vector3(-10, 0, one.Id * 5);
        });
    }

    [Fact]
    public void Of_two_players_who_reach_a_pick_up_together_one_gets_it_and_every_peer_agrees_who()
    {
        var item = server.Get(static () => Playground.Place(PickupTemplates.Shield, Here));
        // A client can only touch an item that it already knows, so the tanks move after both have
        // received it.
        StepUntil(() => alice.Get(() => Playground.Find<PeakupShield>(item) is not null)
            && bob.Get(() => Playground.Find<PeakupShield>(item) is not null));
        foreach (var peer in new[] { alice, bob })
            peer.Do(static () => Playground.Own.Position = Here);
        StepFor(0.04);
        // Both clients show immediately what they expect, before the server knows of it.
        foreach (var peer in new[] { alice, bob })
            Assert.Equal(
                (true, 40),
                peer.Get(() =>
                    (Playground.Find<PeakupShield>(item)!.hasUsed, Playground.Own.Require<HealthCustom>().shieldLevel)));
        Assert.False(server.Get(() => Playground.Find<PeakupShield>(item)!.hasUsed));

        StepUntil(() => server.Get(() => Playground.Find<PeakupShield>(item)!.hasUsed));
        // Carol joins when the item is used but not yet removed. Her copy must arrive with its
        // collider off, or she could take it a second time.
        var carol = Add("carol");
        carol.Do(static () => Playground.Match.Join());
        StepUntil(() => carol.Get(() => Playground.Find<PeakupShield>(item) is not null));
        Assert.False(carol.Get(() => Playground.Find<PeakupShield>(item)!.Object.Require<Collider>().Enabled));
        StepUntil(() =>
            new[] { server, alice, bob, carol }.All(peer => peer.Get(() => Playground.Find<PeakupShield>(item) is null)));

        var users = server.Get(static () => Playground.Users.ToArray());
        Assert.Single(users);
        // Alice and Bob must name the same user as the server. Carol came after the use, so her
        // list stays empty.
        Assert.Equal(
            [users, users, []],
            new[] { alice, bob, carol }.Select(static peer => peer.Get(static () => Playground.Users.ToArray())));
        // The shield must also be on the vehicle that was named as the user, and on no other.
        Assert.Equal(
            [users[0]],
            server.Get(static () => Scenes.FindAll<HealthCustom>()
                .Where(static one => one.shieldLevel > 0)
                .Select(static one => one.NetId)
                .ToArray()));
        // Both clients had shown a shield of 40. The one who lost the race must have gone back to
        // 0.
        Assert.All(new[] { alice, bob }, peer => Assert.Equal(
            peer.Get(static () => Playground.OwnId) == users[0] ? 40 : 0,
            peer.Get(static () => Playground.Own.Require<HealthCustom>().shieldLevel)));
    }

    [Fact]
    public void The_second_player_at_an_ammunition_box_is_neither_repaired_nor_supplied()
    {
        server.Do(static () => Scenes.FindAll<HealthCustom>().ForEach(static one => one.currentHealth = 20));
        var guests = new[] { alice, bob };
        foreach (var peer in guests)
        {
            // The damage is done on the server and has to reach the clients before the box does,
            // or the values compared below would start from different health.
            StepUntil(() => peer.Get(static () => Playground.Own.Require<HealthCustom>().currentHealth == 20));
            peer.Do(static () => Playground.CarryMine());
        }
        var item = server.Get(static () => Playground.Place(PickupTemplates.Ammunition, Here));
        StepUntil(() => guests.All(peer => peer.Get(() => Playground.Find<PeakupAmmoBox>(item) is not null)));
        foreach (var peer in guests)
            peer.Do(static () => Playground.Own.Position = Here);
        StepFor(0.04);
        // Both clients expect the box to raise health from 20 to 60 and to bring one mine.
        Assert.All(guests, peer => Assert.Equal((60, 1), peer.Get(static () => Playground.State)));
        StepUntil(() => guests.All(peer => peer.Get(() => Playground.Find<PeakupAmmoBox>(item) is null)));
        // Either player may win, so the states are sorted: the loser with (20, 0) comes before the
        // winner with (60, 1).
        Assert.Equal([(20, 0), (60, 1)], guests.Select(static peer => peer.Get(static () => Playground.State)).Order());
    }

    [Fact]
    public void A_box_that_was_removed_before_its_use_reached_the_server_takes_nothing_back_when_it_is_placed_again()
    {
        alice.Do(static () => Playground.CarryMine());
        var first = server.Get(static () => Playground.Place(PickupTemplates.Ammunition, Here));
        StepUntil(() => alice.Get(() => Playground.Find<PeakupAmmoBox>(first) is not null));
        alice.Do(static () => Playground.Own.Position = Here);
        StepFor(0.04);
        // Alice has already counted the box as used on her side, but the server removes it before
        // her message arrives, so her guess is neither confirmed nor refused.
        server.Do(() => Util.RemoveNetworkInstance(Playground.Find<PeakupAmmoBox>(first)!.Object));
        StepUntil(() => alice.Get(() => Playground.Find<PeakupAmmoBox>(first) is null));
        // She leaves the place so that she doesn't take the second box herself.
        alice.Do(static () => Playground.Own.Position = default);

        var second = server.Get(static () => Playground.Place(PickupTemplates.Ammunition, Here));
        StepUntil(() => new[] { alice, bob }.All(peer => peer.Get(() => Playground.Find<PeakupAmmoBox>(second) is not null)));
        // Bob's use of the second box tells Alice that someone else got it. If her guess about the
        // first box were still pending, it would now be undone and cost her the mine.
        bob.Do(static () => Playground.Own.Position = Here);
        StepUntil(() => alice.Get(() => Playground.Find<PeakupAmmoBox>(second) is null));
        Assert.Equal(1, alice.Get(static () => Playground.State.Mines));
    }

    [Fact]
    public void A_player_too_far_away_for_the_server_loses_what_the_client_seemed_to_take_and_can_still_fetch_it()
    {
        var rover = alice.Get(static () => Playground.OwnId);
        var item = server.Get(() => Playground.Place(PickupTemplates.Shield, Here));
        // For the server Alice is 100 metres from the shield, while her own client will put her
        // right on it.
        server.Do(() => NetServer.Find(rover)!.Object.Position = Here + new Vector3(100, 0, 0));
        StepUntil(() => alice.Get(() => Playground.Find<PeakupShield>(item) is not null));
        alice.Do(static () => Playground.Own.Position = Here);
        StepFor(0.04);
        // The shield is hidden and counted on Alice's screen, although the server will refuse it.
        Assert.Equal((false, 40), Look());
        // She must not be touching the shield when it comes back, or she would take it again at
        // once and the check would fail.
        alice.Do(static () => Playground.Own.Position = default);
        StepFor(1.6);
        Assert.Equal((true, 0), Look());

        // With the vehicle in reach on the server too, the same pick-up must work. This shows that
        // the refusal left the item usable.
        server.Do(() => NetServer.Find(rover)!.Object.Position = Here);
        alice.Do(static () => Playground.Own.Position = Here);
        StepUntil(() => server.Get(() => Playground.Find<PeakupShield>(item) is null));
        Assert.Equal(40, alice.Get(static () => Playground.Own.Require<HealthCustom>().shieldLevel));

        (bool IsShown, float Shield) Look() => alice.Get(() =>
            (Playground.Find<PeakupShield>(item)!.render!.Object.Active, Playground.Own.Require<HealthCustom>().shieldLevel));
    }

    [Fact]
    public void A_crate_that_only_a_client_saw_burst_is_there_again_and_can_still_be_broken()
    {
        var crate = server.Get(static () => Playground.Place(SupplyCrate.Template, Here));
        StepUntil(() => alice.Get(() => Playground.Find<PeakupCrate>(crate) is not null));
        // Only Alice's copy is hit. The server never breaks the crate, so her client has to
        // restore it by itself.
        alice.Do(() => Playground.Find<PeakupCrate>(crate)!.AddExplosionForce(1, Here, 1));
        Assert.False(alice.Get(() => Playground.Find<PeakupCrate>(crate)!.m_Crate!.Active));
        StepFor(1.6);
        Assert.Equal(
            (false, true),
            alice.Get(
                () => (Playground.Find<PeakupCrate>(crate)!.hasUsed, Playground.Find<PeakupCrate>(crate)!.m_Crate!.Active)));

        // This time the server is hit as well, and Bob, whose copy nobody touched, must see the
        // crate break too.
        foreach (var peer in new[] { alice, server })
            peer.Do(() => Playground.Find<PeakupCrate>(crate)!.AddExplosionForce(1, Here, 1));
        StepFor(1.6);
        foreach (var peer in new[] { server, alice, bob })
            Assert.True(peer.Get(() => Playground.Find<PeakupCrate>(crate)!.m_CrateDestroyed!.Active));
    }

    [Fact]
    public void A_mine_that_only_a_client_saw_go_off_lies_there_again()
    {
        var mine = server.Get(static () => Playground.Place(MineTemplates.MineProximity, Here, static one =>
            one.Require<Explosion>().ActivateWeapon()));
        StepUntil(() => alice.Get(() => Playground.Find<Explosion>(mine) is not null));
        // On Alice's screen Bob is a little ahead of his place on the server.
        var his = bob.Get(static () => Playground.OwnId);
        // Only Alice's copy of Bob is moved, so the mine goes off on her screen and nowhere else.
        alice.Do(() => NetObject.Find(his)!.Object.Position = Here);
        StepUntil(() => !IsSeen());
        // Bob's copy goes away again, so that the mine isn't set off a second time when it
        // reappears.
        alice.Do(() => NetObject.Find(his)!.Object.Position = default);
        StepFor(2);
        Assert.False(server.Get(() => Playground.Find<Explosion>(mine)!.exploded));
        Assert.True(IsSeen());

        alice.Do(static () => Playground.Own.Position = Here);
        // Now the server itself sees Bob on the mine, so the explosion is real and Alice must not
        // get the mine back.
        server.Do(() => NetObject.Find(his)!.Object.Position = Here);
        StepUntil(() => server.Get(() => Playground.Find<Explosion>(mine)!.exploded));
        StepFor(0.5);
        Assert.False(IsSeen());

        // The object can still be found after the explosion, so the renderer decides whether the
        // mine is seen.
        bool IsSeen() => alice.Get(() => Playground.Find<Explosion>(mine)!.m_Renderer!.Enabled);
    }

    [Fact]
    public void A_mine_sticks_to_the_same_spot_of_its_target_on_every_peer_and_shines_for_clients_that_join_late()
    {
        var own = alice.Get(static () => Playground.OwnId);
        var mine = server.Get(() => Playground.Place(MineTemplates.MineMagnetic, Here, one =>
            one.Require<Explosion>().owner = NetServer.Find(own)!.Object));
        server.Do(() => Playground.Find<MineActivation>(mine)!.mineActivation = true);
        var target = server.Get(static () => Playground.Place(Rover.Template, Here + new Vector3(4, 0, 0)));
        // The mine's own network transform is off once it sticks. From then on its place follows
        // from the target, so moving the target earlier would test nothing.
        StepUntil(() => alice.Get(() => Playground.Find<KvoNetworkTransform>(mine) is { Enabled: false }));
        foreach (var peer in new[] { server, alice, bob })
            peer.Do(() => NetObject.Find(target)!.Object.SetPose(new(40, 0, 40), Rotations.FromEuler(0, 120, 0)));
        var carol = Add("carol");
        carol.Do(static () => Playground.Match.Join());
        StepFor(1.2);

        var place = server.Get(() => NetObject.Find(mine)!.Object.Position);
        // The mine must sit on the outside of the rover: further than half a metre from its
        // origin, but within three.
        Assert.InRange(Vector3.Distance(place, new(40, 0, 40)), 0.5f, 3);
        foreach (var peer in new[] { alice, bob, carol })
            Assert.True(
                Vector3.Distance(place, peer.Get(() => NetObject.Find(mine)!.Object.Position)) < 0.02f,
                $"{peer} sees it elsewhere");
        // The mine was switched on before Carol joined, so she must learn its state on joining and
        // not from the event.
        Assert.True(carol.Get(() => Playground.Find<MineActivation>(mine)!.m_MineLight!.Object.Active));
    }

    [Fact]
    public void A_client_that_comes_back_while_coins_lie_on_the_ground_logs_no_error()
    {
        var shower = server.Get(static () => Playground.Place(CoinShower.Template, Here, static one =>
            one.Require<CoinParty>().AvaliableCoins = 9));
        server.Do(() => Playground.Find<CoinParty>(shower)!.StartEmiter());
        StepFor(2);
        // The coins are already out when Alice connects anew, so her client has to take over a
        // shower in the middle of its life.
        alice.Do(static () => SmallMatch.JoinAgain());
        StepFor(2);
        Assert.Empty(alice.Complaints);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(100, false)]
    public void A_client_takes_no_coins_from_afar(float away, bool isTaken)
    {
        server.Do(static () => Playground.ListTanks());
        var shower = server.Get(() => Playground.Place(CoinShower.Template, Here + new Vector3(away, 0, 0), static one =>
            one.Require<CoinParty>().AvaliableCoins = 3));
        server.Do(() => Playground.Find<CoinParty>(shower)!.StartEmiter());
        StepFor(1);
        var slot = server.Get(() => Playground.Lying(shower)[0].Slot);
        // The body names the shower and then the slot, both in hexadecimal: shower 26 and slot 2
        // give "1A 0200". Sending it directly skips whatever Alice's own client would check.
        alice.Do(() => SmallMatch.Send(60, $"{shower:X2} {slot:X2}00"));
        StepFor(0.5);
        // A coin counts as taken when its slot is no longer among those lying. That also holds if
        // none are left.
        Assert.Equal(isTaken, server.Get(() => Array.TrueForAll(Playground.Lying(shower), coin => coin.Slot != slot)));
    }

    /// <summary>
    /// The shared ending of the reports that place something. The rows that test a bad or distant
    /// place write out their own.
    /// </summary>
    private const string Pose = "0000F041 00000040 00004040 FB000208E0";
    /// <summary>
    /// Used in two roles: as the user in the row where nobody takes a sentry, and as the count in
    /// the row that claims four billion places.
    /// </summary>
    private const string Nobody = "FBFFFFFFFF";

    /// <summary>The server believes Alice about her own things, and only if the report makes sense.</summary>
    [Theory]
    [InlineData("takes a shield", 57, "{shield} {own} 01", true)]
    [InlineData("takes one from afar", 57, "{farShield} {own} 01", false)]
    [InlineData("lets Bob take it", 57, "{shield} {his} 01", false)]
    [InlineData("lets nobody take a sentry", 57, "{artefact} " + Nobody + " 01", false)]
    [InlineData("takes a vehicle", 57, "{his} {own} 01", false)]
    [InlineData("places a sentry", 61, "{own} 0500 00 00 00 00 00 00 00 01" + Pose + "00", true)]
    [InlineData("places one far away", 61, "{own} 0500 00 00 00 00 00 00 00 01 0000FA43 00000040 00004040 FB000208E0 00", false)]
    [InlineData("places one for Bob", 61, "{his} 0500 00 00 00 00 00 00 00 01" + Pose + "00", false)]
    [InlineData("gives it armour that is no number", 61, "{own} 0500 00 F97510 00 00 00 00 00 01" + Pose + "00", false)]
    [InlineData("lets it see for ever", 61, "{own} 0500 00 00 00 00 00 00 F97310 01" + Pose + "00", false)]
    [InlineData("places it nowhere", 61, "{own} 0500 00 00 00 00 00 00 00 01 0000C07F 00000040 00004040 FB000208E0 00", false)]
    [InlineData("claims four billion places", 61, "{own} 0500 00 00 00 00 00 00 00" + Nobody + Pose + "00", false)]
    [InlineData("places what doesn't exist", 61, "{own} 6300 00 00 00 00 00 00 00 01" + Pose + "00", false)]
    [InlineData("places what only she would see", 61, "{own} 1000 00 00 00 00 00 00 00 01" + Pose + "00", false)]
    [InlineData("removes her sentry", 63, "{ownSentry}", true)]
    [InlineData("removes Bob's", 63, "{hisSentry}", false)]
    [InlineData("removes a vehicle", 63, "{own}", false)]
    [InlineData("drops coins while she lives", 62, "{own} 07", false)]
    [InlineData("drops Bob's coins", 62, "{his} 07", false)]
    [InlineData("hides a coin without having a tank", 60, "{shower} 0000", false)]
    public void A_client_achieves_something_with_its_own_things_alone(string what, int message, string body, bool changes)
    {
        // The message is always sent by Alice. A row with {his} or {hisSentry} is therefore a
        // claim about Bob's things, and the server must ignore it.
        var own = alice.Get(static () => Playground.OwnId);
        var his = bob.Get(static () => Playground.OwnId);
        server.Do(() =>
        {
            // Writes an id into the body in hexadecimal, so 10 becomes "0A". The braces belong to
            // the searched text, which keeps {own} from matching inside {ownSentry}. A name that
            // the row doesn't use replaces nothing, so each row starts from the same set of
            // objects.
            void Put(string name, uint netId) => body = body.Replace("{" + name + "}", netId.ToString("X2"));
            Put("own", own);
            Put("his", his);
            Put("shield", Playground.Place(PickupTemplates.Shield, Here));
            // Differs from the other shield in its distance alone, so a refusal can only be due to
            // that.
            Put("farShield", Playground.Place(PickupTemplates.Shield, Here + new Vector3(100, 0, 0)));
            Put(
                "artefact",
                Playground.Place(PickupTemplates.Artefact, Here, static item =>
                    item.Require<PeakupArtefact>().artefactType = Sentry.Kind));
            Put(
                "ownSentry",
                Playground.Place(Sentry.Template, Here, sentry =>
                    sentry.Require<Sentry>().SetLeader(NetServer.Find(own)!.Object)));
            Put(
                "hisSentry",
                Playground.Place(Sentry.Template, Here, sentry =>
                    sentry.Require<Sentry>().SetLeader(NetServer.Find(his)!.Object)));
            Put(
                "shower",
                Playground.Place(CoinShower.Template, Here, static shower => shower.Require<CoinParty>().AvaliableCoins = 3));
        });
        // Lets the new objects settle, so that a later difference comes from the message and not
        // from the setup.
        StepFor(1);
        var before = server.Get(static () => Playground.Describe());
        alice.Do(() => SmallMatch.Send(message, body));
        StepFor(0.5);
        // The description must differ exactly when the row expects a change, so this catches both
        // a refused honest report and an accepted false one. The label and the earlier state are
        // shown on failure.
        Assert.True(changes == (before != server.Get(static () => Playground.Describe())), $"{what}: {before}");
    }
}
