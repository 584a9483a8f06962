using Ironvale.Engine.Maths;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Bench.Matches;

/// <summary>
/// One simulated player's coins, ranks and purchases. After a match the player repairs the vehicle if it is worn enough, buys the
/// cheapest vehicle or upgrade first, and spends about as much on upgrades as on vehicles.
/// </summary>
internal sealed class PlayerLife(string firstVehicle, int firstCoins, int seed)
{
    // The seconds from the end of a match to the start of the next one.
    private const double Between = 60;
    private const int Early = 20;

    private static readonly List<TankTypeDefinition> Offered =
        [
            .. Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions())
                .Select(TankLibrary.GetTankDataForIndex)
                .Where(static one => one.enabled),
        ];

    private static readonly List<NonConsumableItem> Upgrades =
        UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Vehicle)!.m_itemList.FindAll(static item =>
            item is { isSelect: false, cost: > 0 });

    private readonly RandomSource random = new(seed);
    private readonly HashSet<string> vehicles = [firstVehicle];
    private readonly HashSet<(string Vehicle, string Upgrade)> upgrades = [];
    private double seconds;
    private double earned;
    private double coins = firstCoins;
    private double points;
    private float durability = 100;
    private int rank = 1;
    private int forVehicles;
    private int forUpgrades;
    private int forRepairs;
    private int matches;

    public List<LifeStep> Steps { get; } = [];

    public double ShareOfRepairs => forRepairs / earned;

    /// <summary>How many of the first 20 matches ended without the coins for a repair that was due.</summary>
    public int Unrepaired { get; private set; }

    /// <summary>How many vehicles and upgrades the player bought in the first 20 matches.</summary>
    public int EarlyPurchases { get; private set; }

    public void Play(IReadOnlyList<MatchRecord> sample)
    {
        var match = random.Pick(sample);
        matches++;
        seconds += match.Seconds + Between;
        earned += match.Coins;
        coins += match.Coins;
        points += match.Points;
        durability = MathF.Max(0, durability - match.Wear) + (float)(Between * 100 / KvRemoteSettings.DirabilityTimeToRepair);
        while (ScoreManager.CalcLevel((uint)points) > rank)
        {
            coins += ScoreManager.CalcAwardCoinsChangeLevel(++rank);
            Reach($"rank {rank}");
        }
        if (durability < KvRemoteSettings.DurabilityToEnableRapair)
            Repair();
        while (Buy())
            EarlyPurchases += matches <= Early ? 1 : 0;
    }

    private void Repair()
    {
        if (coins < KvRemoteSettings.RepairCost)
        {
            Unrepaired += matches <= Early ? 1 : 0;
            return;
        }
        coins -= KvRemoteSettings.RepairCost;
        forRepairs += KvRemoteSettings.RepairCost;
        durability = 100;
    }

    /// <summary>Buys the next vehicle or upgrade if the player has enough coins, and returns whether it was bought.</summary>
    private bool Buy()
    {
        var vehicle = Offered.Where(one => one.minLevel <= rank && !vehicles.Contains(one.id)).MinBy(static one => one.cost);
        var upgrade = vehicles.SelectMany(one => Upgrades.Select(item => (Vehicle: one, Item: item)))
            .Where(one => one.Item.minLevel <= rank && !upgrades.Contains((one.Vehicle, one.Item.itemName)))
            .OrderBy(static one => one.Item.cost)
            .FirstOrDefault();
        var wantsUpgrade = upgrades.Count == 0 || vehicle is null || (vehicles.Count > 1 && forUpgrades < forVehicles);
        if (upgrade.Item is { } item && wantsUpgrade)
        {
            if (coins < item.cost)
                return false;
            coins -= item.cost;
            forUpgrades += item.cost;
            upgrades.Add((upgrade.Vehicle, item.itemName));
            if (upgrades.Count == 1)
                Reach("a first upgrade");
            return true;
        }
        if (vehicle is null || coins < vehicle.cost)
            return false;
        coins -= vehicle.cost;
        forVehicles += vehicle.cost;
        vehicles.Add(vehicle.id);
        Reach($"{vehicles.Count} vehicles");
        return true;
    }

    private void Reach(string what) => Steps.Add(new LifeStep(what, matches, seconds / 3600));
}
