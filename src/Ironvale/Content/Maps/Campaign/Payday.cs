using Ironvale.Combat.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Trees;
using Ironvale.Content.Vehicles;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Looters blow up one safe after the other. The player has to collect the coins before the looters take them.</summary>
public sealed class Payday : Emberworks.Emberworks
{
    public static readonly Template Rules = LevelRules.Make("PaydayRules", static () =>
    [
        new CoinCollection { m_CollectionLimit = 260, reward = LevelRules.Coins(220) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(385) },
        LevelRules.InTime(180, 385),
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(EmberLand.Land.On(23, 50), 190)];

    /// <summary>The crates hold coins here, because the looters want them.</summary>
    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things =>
        base.Things.Select(static thing => thing.What == Cover.Crates ? thing with { What = Cover.CoinCrates } : thing);

    protected override void PlaceUnits()
    {
        var land = EmberLand.Land;
        Safes.Place(land, (18, 29, 180), (-8, 26, 200), (-39.1f, 27, 200), (-15, 10, 120), (25, 12, 270));
        Opening.At(land.On(18, 27));
        // The coins of the first safe are the player's, who sees with them what the level is about.
        PlaceLooter(Looter("armorcar", -12, 14, 0) with { After = 12 });
        PlaceLooter(Looter("hornet", -30, 22, 90) with { After = 17 });
        PlaceLooter(Looter("boar", 20, -12, 0) with { After = 30 });
        // This looter competes for the coins of the later safes, when the player may have destroyed the first looters.
        PlaceLooter(Looter("boar", 36, 25, 270) with { After = 75 });
        new Emplacement(FuelTruck.Template, (-52, 26, 90)) { After = 25 }.Place(land);
        new Emplacement(FuelTruck.Template, (40, -14, 270)) { After = 55 }.Place(land);
        Company.Place(
            new Squad(SoldierType.Terrorist, 3, land.On(-40, 24)) { Area = new Rect(-50, 14, 20, 20) });
    }

    /// <summary>A looter has an arrow, because a destroyed one drops as many coins as two safes hold.</summary>
    private static Guard Looter(string vehicle, float x, float z, float heading) => new(vehicle, x, z, heading)
    {
        Mind = GameTrees.Looter,
        Sight = 16,
        Health = 0.4f,
        Pace = 0.6f,
        Coins = 35,
    };

    /// <summary>
    /// Places a looter, which collects the coins that it drives over. Its own coins fly to the player who destroys it, or other
    /// looters would take them.
    /// </summary>
    private static void PlaceLooter(Guard looter) =>
        looter.Place(EmberLand.Land).Require<NetworkSpawnVehicle>().onSpawn.Add(static tank =>
        {
            tank.Require<CoinsOnDead>().fliesToVictor = true;
            if (tank.Get<CoinCollector>() is null)
                tank.Add<CoinCollector>();
        });
}
