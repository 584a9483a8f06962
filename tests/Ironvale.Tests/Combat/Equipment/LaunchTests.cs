using Ironvale.Combat.Items;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Input;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Equipment;

/// <summary>
/// Each kind of equipment in a match, from the player's key or the bot's decision to its effect on the other devices.
/// </summary>
public class LaunchTests(EquipmentMatch match) : IClassFixture<EquipmentMatch>
{
    private const string Alice = "Alice";
    private const string Bot = "Player 3";
    private const string Victim = "Player 4";

    // Equipment at the first two places is too far from the other two to see tanks there.
    private static readonly Vector3 Here = new(-27, 0.1f, -22);
    private static readonly Vector3 Ahead = Here + new Vector3(0, 0, 14);
    private static readonly Vector3 Aside = new(27, 0.1f, 27);
    private static readonly Vector3 FarAside = new(-27, 0.1f, 27);

    /// <summary>Each kind that hurts enemies, with the item that the player buys.</summary>
    public static TheoryData<ArtefactType, string> Kinds
    {
        get
        {
            var armed = ContentFile.ReadList<ArtefactEntry>("Catalogue/artefacts.json")
                .Where(static entry => entry.Gun is not null || entry.Weapon != Weapon.none).Select(static entry => entry.Kind);
            var kinds = new TheoryData<ArtefactType, string>();
            foreach (var item in ContentFile.ReadList<FamilyEntry>("Catalogue/upgrades.json").SelectMany(static one => one.Items))
            {
                if (armed.Contains(item.Artefact))
                    kinds.Add(item.Artefact, item.Id);
            }
            return kinds;
        }
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_players_key_launches_equipment_and_it_has_its_effect(ArtefactType kind, string item)
    {
        Begin(launcher: Alice, other: Bot);
        LaunchAsPlayer(item, match.Server.Get(() => Depot.ValuesOf(kind)).Stock);
        match.Alice.Do(() => Depot.Put(Alice, Ahead));
        Check(kind, Alice, count: 1);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_bot_launches_equipment_and_it_has_its_effect(ArtefactType kind, string _)
    {
        Begin(launcher: Bot, other: Alice);
        var limit = match.Server.Get(() => Depot.ValuesOf(kind)).Limit;
        // One more than the bot can have at the same time, or a single one if there is no limit.
        for (var i = 0; i <= limit; i++)
            LaunchAsBot(kind, Here + new Vector3(0, 0, 3 * i));
        match.Server.Do(() => Depot.Put(Bot, Ahead));
        Check(kind, Bot, Math.Max(limit, 1));
    }

    [Theory]
    [InlineData(Alice)]
    [InlineData(Bot)]
    public void A_collector_drone_fetches_a_coin_for_its_owner(string owner)
    {
        Begin(owner, other: owner == Alice ? Bot : Alice);
        if (owner == Alice)
            LaunchAsPlayer("INC_DroneCollector3", stock: 1);
        else
            LaunchAsBot(ArtefactType.DroneCollector, Here);
        var before = match.Alice.Get(() => Depot.Coins);
        match.Server.Do(() => Depot.DropCoins(Here + new Vector3(9, 0, 0), 1));
        match.Run(1);
        match.RunUntil(() => !match.Server.Get(() => Depot.SeesCoins), 7, "the coin is taken");
        match.Run(0.1);
        Assert.Equal(owner == Alice ? 1 : 0, match.Alice.Get(() => Depot.Coins) - before);
        Assert.All(match.All, peer => Assert.False(peer.Get(() => Depot.SeesCoins)));
        End();
    }

    /// <summary>Equipment that only helps its owner exists while it is equipped, and on the owner's device alone.</summary>
    [Theory]
    [InlineData("INC_SeekEnemy", ArtefactType.SeekEnemy, "EnemyFinder")]
    [InlineData("INC_radar", ArtefactType.Radar, "OwnerRadar")]
    [InlineData("INC_Satelite5", ArtefactType.Satelite, "OwnerSatellite")]
    [InlineData("INC_ShieldGenerator4", ArtefactType.ShieldAutoRegeneration, "OwnerShieldAutoRegeneration")]
    public void Equipment_that_only_helps_its_owner_exists_on_the_owners_device_alone(string item, ArtefactType kind, string part)
    {
        Begin(launcher: Alice, other: Bot);
        match.Alice.Do(() => Depot.Equip(item));
        match.Server.Do(() => Depot.Want(Bot, kind));
        match.Run(2.5);
        Assert.Equal($"{part} of Alice", match.Alice.Get(() => Depot.OnThisDevice()));
        Assert.All([match.Server, match.Bob], peer => Assert.Equal("", peer.Get(() => Depot.OnThisDevice())));
        Assert.All(match.All, peer => Assert.Equal("", peer.Get(() => Depot.Describe())));
        if (kind == ArtefactType.ShieldAutoRegeneration)
        {
            // The generator adds ten every two seconds, up to sixty.
            Assert.Equal(10, match.Server.Get(() => Depot.ShieldOf(Alice)), 0.5f);
            match.Run(12);
            Assert.Equal(60, match.Server.Get(() => Depot.ShieldOf(Alice)), 0.01f);

            // The generator works again in the player's next life.
            match.Server.Do(() => Front.Kill(Alice, Bot));
            match.Run(4);
            match.Alice.Do(() => Front.ComeBack());
            match.Run(2.5);
            var shield = match.Server.Get(() => Depot.ShieldOf(Alice));
            Assert.InRange(shield, 9, 21);
            Assert.All(match.All, peer => Assert.Equal(shield, peer.Get(() => Depot.ShieldOf(Alice))));
        }
        match.Alice.Do(() => Depot.Equip("INC_Mine"));
        Assert.Equal("", match.Alice.Get(() => Depot.OnThisDevice()));
    }

    [Fact]
    public void Every_peer_sees_the_jet_that_smoke_calls_and_the_crate_that_comes_twice_a_minute()
    {
        Begin(launcher: Alice, other: Bot);
        match.Server.Do(() => Depot.ThrowSmoke(Vector3.Zero));
        match.Run(0.3);
        foreach (var peer in match.All)
        {
            var jet = Assert.Single(peer.Get(() => Depot.PlacesOf<Jet>()));
            Assert.Equal(15, jet.Y, 0.01f);
            Assert.InRange((jet with { Y = 0 }).Length(), 140, 150.01f);
        }
        match.Server.Do(() => CrateSpawner.Instance!.ActivateSpawner());
        match.Run(29.9);
        Assert.All(match.All, peer => Assert.Empty(peer.Get(() => Depot.PlacesOf<Jet>())));
        Assert.Empty(match.Server.Get(() => Depot.PlacesOf<PeakupCrate>()));
        match.Run(0.3);
        match.Server.Do(() => CrateSpawner.Instance!.DeactivateSpawner());
        // The crate comes down on a path of 25 metres, at four metres a second.
        match.Run(7);
        var crate = Assert.Single(match.Server.Get(() => Depot.PlacesOf<PeakupCrate>()));
        Assert.Equal(0, crate.Y, 0.05f);
        Assert.InRange(crate.Length(), 0, 40);
        foreach (var peer in match.All)
            Assert.InRange(Vector3.Distance(crate, Assert.Single(peer.Get(() => Depot.PlacesOf<PeakupCrate>()))), 0, 0.1f);
        End();
    }

    private void Begin(string launcher, string other)
    {
        match.Server.Do(() => Depot.ClearAway());
        match.Server.Do(() => Depot.BeginLife(Alice));
        var places = new[] { (launcher, Here), (other, Aside), ("Bob", FarAside), (Victim, Aside - Vector3.UnitZ * 8) };
        foreach (var (tank, at) in places)
        {
            var driver = tank switch { Alice => match.Alice, "Bob" => match.Bob, _ => match.Server };
            driver.Do(() => Depot.Put(tank, at));
            match.Server.Do(() => Depot.Put(tank, at));
        }
        match.Run(0.4);
    }

    private void LaunchAsPlayer(string item, int stock)
    {
        match.Alice.Do(() => Depot.Equip(item));
        Assert.Equal(stock, match.Alice.Get(() => Depot.Stock));
        match.Alice.Do(() => Depot.Press(Key.B));
        match.Run(0.1);
        match.Alice.Do(() => Depot.Release(Key.B));
        match.Run(0.3);
        Assert.Equal(stock - 1, match.Alice.Get(() => Depot.Stock));
    }

    private void LaunchAsBot(ArtefactType kind, Vector3 at)
    {
        match.Server.Do(() => Depot.Put(Bot, at));
        match.Run(0.3);
        match.Server.Do(() => Depot.Want(Bot, kind));
        match.Run(0.1);
    }

    /// <summary>
    /// Puts the victim at a distance from the last thing that an owner has placed. The victim stands as near as possible to the
    /// strip in the south of the map that has no walls, since a wall would hide it from a drone.
    /// </summary>
    private void PutVictim(string owner, float away) => match.Server.Do(() =>
    {
        var placed = Depot.PlaceOf(owner) with { Y = 0.1f };
        var south = Math.Clamp(Here.Z - placed.Z, -away, away);
        Depot.Put(Victim, placed + new Vector3(MathF.Sqrt(away * away - south * south), 0, south));
    });

    private void Check(ArtefactType kind, string owner, int count)
    {
        var values = match.Server.Get(() => Depot.ValuesOf(kind));
        match.Server.Do(() => Depot.WatchHits(Victim));
        // After 2.5 seconds, mines are armed and drones are in the air.
        match.Run(2.5);
        var seen = match.Server.Get(() => Depot.Describe());
        Assert.Equal(
            Enumerable.Repeat($"{kind} of {owner} {(values.Health > 0 ? values.Health : "-")}", count),
            seen.Split('\n').Select(static line => line[(line.IndexOf(' ') + 1)..]));
        Assert.All(match.All, peer => Assert.Equal(seen, peer.Get(() => Depot.Describe())));

        // The victim is first just out of sight, then in sight.
        PutVictim(owner, values.View + 4);
        // A drone that still flies to its place would leave the victim behind.
        match.Run(2);
        Assert.Equal(default, match.Server.Get(() => Depot.BestHit));
        PutVictim(owner, MathF.Max(0, values.View - 4));
        match.RunUntil(() => match.Server.Get(() => Depot.BestHit.Amount > 0), 8, "somebody is hit");
        match.Run(1);
        var hit = match.Server.Get(() => Depot.BestHit);
        Assert.Equal((owner, values.Weapon), (hit.By, hit.Weapon));
        Assert.InRange(hit.Amount, values.Damage * 0.6f, values.Damage);
        End();
    }

    private void End()
    {
        match.Server.Do(() => Depot.ClearAway());
        match.Run(1);
        Assert.All(match.All, peer => Assert.Equal("", peer.Get(() => Depot.Describe())));
    }
}
