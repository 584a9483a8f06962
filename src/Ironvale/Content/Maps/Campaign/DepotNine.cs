using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The depot has to be held until help comes, against one wave after the other.</summary>
public sealed class DepotNine : CopperGulch.CopperGulch
{
    public static readonly Template Rules = LevelRules.Make("DepotNineRules", lives: 3, static () =>
    [
        new TimedSuccess { m_Timer = 120, reward = LevelRules.Coins(400) },
        new NpcKillLimit { m_KillsForSuccess = 8, reward = LevelRules.Coins(160) },
        new DontDie { m_MaxDie = 2, reward = LevelRules.Coins(160) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-24, 14), 180)];

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        new Guard("hornet", -54, -8, 60) { Hunts = true, Health = 0.3f }.Place(land);
        new Guard("armorcar", -54, 54, 130) { Hunts = true, Health = 0.3f, After = 15 }.Place(land);
        new Guard("armorcar", -23, -45, 0) { Hunts = true, Health = 0.3f, After = 35 }.Place(land);
        new Guard("boar", -54, 28, 90) { Hunts = true, Health = 0.3f, After = 68 }.Place(land);
        new Guard("armorcar", -24, 55, 180) { Hunts = true, Health = 0.3f, After = 84 }.Place(land);
        new Guard("rhino", -55, -52, 40) { Hunts = true, Health = 0.3f, After = 100 }.Place(land);
        // Harmless to whoever moves, and the end of whoever only waits.
        Company.Place(
            new Squad(SoldierType.Terrorist, 4, land.On(-37, 30)),
            new Squad(SoldierType.Terrorist, 4, land.On(-32, -10)));
    }
}
