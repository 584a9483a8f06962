using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Three lorries cross the town at night, and must not reach the other end.</summary>
public sealed class NightTrain : Emberworks.Emberworks
{
    public static readonly Template Rules = LevelRules.Make("NightTrainRules", lives: 3, static () =>
    [
        new ChaseAndDestroy { m_KillsForSuccess = 3, reward = LevelRules.Coins(600) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(240) },
        new NoPowerUp { reward = LevelRules.Coins(240) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(EmberLand.Land.On(-44, 56), 170)];

    protected override void PlaceUnits()
    {
        var land = EmberLand.Land;
        new Convoy((-40, 22), (0, 21), (36, 25), (57, 26.5f)) { Count = 3, Speed = 1.9f, Health = 160 }.Place(land);
        new Goal(57, 26.5f) { IsMarked = false, Visitors = GameLayers.Vehicles }.Place(land);
        new Guard("hornet", -36, 26, 300) { Health = 0.3f, IsTarget = false }.Place(land);
        new Guard("boar", 4, 25, 270) { Health = 0.3f, IsTarget = false }.Place(land);
        new Guard("armorcar", 30, 28, 270) { Health = 0.3f, IsTarget = false }.Place(land);
        Company.Place(
            new Squad(SoldierType.Terrorist, 3, land.On(-12, 26)) { Area = new Rect(-24, 16, 24, 16) },
            new Squad(SoldierType.Terrorist, 3, land.On(22, 30)) { Area = new Rect(12, 18, 24, 20) });
    }
}
