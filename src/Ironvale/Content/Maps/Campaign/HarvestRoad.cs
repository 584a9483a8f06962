using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A level that teaches fighting against soldiers, who hide in the fields below the mill.</summary>
public sealed class HarvestRoad : LanternBay.LanternBay
{
    public static readonly Template Rules = LevelRules.Make("HarvestRoadRules", static () =>
    [
        new GetToLocation { reward = LevelRules.Coins(40) },
        new DontTakeDamage { m_HealthRatio = 0.3f, reward = LevelRules.Coins(160) },
        new NpcKillLimit { m_KillsForSuccess = 22, reward = LevelRules.Coins(160) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(BayLand.Land.On(54, -57), 310)];

    protected override void PlaceUnits()
    {
        var land = BayLand.Land;
        Company.PlaceTargets(
            new Squad(SoldierType.Terrorist, 3, land.On(29, -34)) { Holds = true, Idling = 1 },
            new Squad(SoldierType.Terrorist, 4, land.On(40, -19)) { Area = new Rect(28, -28, 26, 18) });
        Opening.At(land.On(37, 34));
        Stage.Place(land.On(34, -26), "Stage.FieldRaiders", new StageKillLimit { m_KillsForSuccess = 7 });
        Stage.Place(
            land.On(34, 0),
            "Stage.RoadRaiders",
            new StageKillLimit { m_KillsForSuccess = 7 },
            Company.PlaceTargets(
                new Squad(SoldierType.Terrorist, 3, land.On(32, -2)) { Area = new Rect(20, -10, 26, 18) },
                new Squad(SoldierType.Terrorist, 3, land.On(16, 4)) { Area = new Rect(6, -6, 30, 18) }),
            // The player can run over soldiers, but has to fire at this tank.
            new Guard("hornet", 50, 14, 250)
            {
                Health = 0.5f,
                Pace = 0.3f,
                Speed = 0.5f,
                Hunts = true,
                Role = Role.StageTarget,
                After = 10,
            }.Place(land));
        Stage.Place(
            land.On(36, 26),
            "Stage.MillGuards",
            new StageKillLimit { m_KillsForSuccess = 5 },
            Company.PlaceTargets(new Squad(SoldierType.Terrorist, 4, land.On(37, 25)) { Holds = true, Idling = 5 }),
            // These soldiers only matter for the star.
            Company.Place(new Squad(SoldierType.Terrorist, 4, land.On(30, 36)) { Area = new Rect(22, 26, 26, 20) }),
            // The armoured car stands where it sees the whole ramp.
            new Guard("armorcar", 43, 27, 190) { Health = 0.5f, Pace = 0.15f, Role = Role.StageTarget }.Place(land));
        // The ring that the player must reach lies between the mill's door and the ramp that leads up to the mill.
        Stage.Place(land.On(36, 26), "Stage.MillRing", new GetToLocation(), new Goal(36, 26).Place(land));
    }
}
