using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Teaches to deal with soldiers, who lie in the fields below the mill.</summary>
public sealed class HarvestRoad : LanternBay.LanternBay
{
    public static readonly Template Rules = LevelRules.Make("HarvestRoadRules", lives: 3, static () =>
    [
        new NpcKillLimit { m_KillsForSuccess = 12, reward = LevelRules.Coins(200) },
        new DontTakeDamage { m_HealthRatio = 0.5f, reward = LevelRules.Coins(80) },
        new TimedFailure { m_Timer = 100, reward = LevelRules.Coins(80) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(BayLand.Land.On(54, -57), 310)];

    protected override void PlaceUnits()
    {
        var land = BayLand.Land;
        Company.PlaceTargets(
            new Squad(SoldierType.Terrorist, 4, land.On(29, -34)) { Holds = true },
            new Squad(SoldierType.Terrorist, 5, land.On(40, -19)) { Area = new Rect(28, -28, 26, 18) },
            new Squad(SoldierType.Terrorist, 4, land.On(32, -2)) { Area = new Rect(20, -10, 26, 18) },
            new Squad(SoldierType.Terrorist, 3, land.On(38, 24)) { Holds = true });
        // Has the whole ramp before it.
        new Guard("armorcar", 43, 27, 190) { Health = 0.5f, IsTarget = false }.Place(land);
    }
}
