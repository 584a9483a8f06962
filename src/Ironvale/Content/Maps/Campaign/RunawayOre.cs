using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A lorry full of stolen ore makes for the tunnel: who takes the short cut meets it at the bridge.</summary>
public sealed class RunawayOre : CopperGulch.CopperGulch
{
    public static readonly Template Rules = LevelRules.Make("RunawayOreRules", lives: 3, static () =>
    [
        new Chase { m_KillsForSuccess = 1, reward = LevelRules.Coins(300) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(120) },
        new TimedFailure { m_Timer = 30, reward = LevelRules.Coins(120) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-54, 54), 130)];

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        new Convoy((-48, -8), (-30, 1), (-4, -2), (8, -3), (26, -4), (46, -10), (57, -11)) { Speed = 2.2f, Health = 400 }
            .Place(land);
        new Goal(57, -11) { IsMarked = false, Visitors = GameLayers.Vehicles }.Place(land);
        new Guard("armorcar", -41, 20, 0) { Health = 0.35f, IsTarget = false }.Place(land);
        new Guard("armorcar", -24, 8, 250) { Health = 0.4f, IsTarget = false }.Place(land);
        new Guard("boar", 12, -6, 280) { Health = 0.5f, IsTarget = false }.Place(land);
        Company.Place(
            new Squad(SoldierType.Terrorist, 3, land.On(-36, 34)) { Area = new Rect(-50, 24, 26, 20) },
            new Squad(SoldierType.Terrorist, 4, land.On(6, 4)) { Area = new Rect(0, -10, 20, 20) });
    }
}
