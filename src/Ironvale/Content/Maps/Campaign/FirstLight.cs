using Ironvale.Content.Maps.LanternBay;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Teaches to drive and to aim: three vehicles that have seen better days wait along the coast road, each out of sight of the one
/// before.
/// </summary>
public sealed class FirstLight : LanternBay.LanternBay
{
    public static readonly Template Rules = LevelRules.Make("FirstLightRules", lives: 3, static () =>
    [
        new NpcKillLimit { m_KillsForSuccess = 3, reward = LevelRules.Coins(150) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(60) },
        new TimedFailure { m_Timer = 120, reward = LevelRules.Coins(60) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(BayLand.Land.On(7, -56), 345)];

    protected override void PlaceUnits()
    {
        // Looks the other way, towards the village.
        new Guard("armorcar", 3, -29, 0) { Health = 0.35f, Sight = 15 }.Place(BayLand.Land);
        new Guard("armorcar", 5, 3, 200) { Health = 0.5f, Sight = 24 }.Place(BayLand.Land);
        new Guard("boar", -13, 33, 160) { Health = 0.5f, Sight = 26, Area = new Rect(-24, 20, 24, 30) }.Place(BayLand.Land);
    }
}
