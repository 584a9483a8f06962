using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The player has to hold the depot against several waves until help comes. The depot's guns help for a while.</summary>
public sealed class DepotNine : CopperGulch.CopperGulch
{
    public static readonly Template Rules = LevelRules.Make("DepotNineRules", lives: 3, static () =>
    [
        new TimedSuccess { m_Timer = 120, reward = LevelRules.Coins(400) },
        new NpcKillLimit { m_KillsForSuccess = 10, reward = LevelRules.Coins(160) },
        new DontDie { m_MaxDie = 1, reward = LevelRules.Coins(160) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-24, 14), 180)];

    // Soldiers stay in this area, also after they have lost sight of the player.
    private static readonly Rect Depot = new(-42, -10, 36, 46);

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        // The soldiers hardly hit a moving player, but destroy one who stands still.
        Company.Place(
            new Squad(SoldierType.Terrorist, 5, land.On(-37, 30)) { Area = Depot },
            new Squad(SoldierType.Terrorist, 5, land.On(-32, -10)) { Area = Depot });
        Stage.Place(
            land.On(-24, 14),
            new TimedSuccess { m_Timer = 60 },
            new Emplacement(GunStand.Template, (-29, 9, 230)) { IsOurs = true }.Place(land),
            new Guard("hornet", -54, -8, 60) { Hunts = true, Health = 0.2f, Pace = 0.25f }.Place(land),
            new Guard("armorcar", -54, 54, 130) { Hunts = true, Health = 0.2f, Pace = 0.25f, After = 15 }.Place(land),
            new Guard("armorcar", -23, -45, 0) { Hunts = true, Health = 0.2f, Pace = 0.25f, After = 35 }.Place(land));
        // The second stage brings a rocket launcher for the player.
        Stage.Place(
            land.On(-24, 14),
            new TimedSuccess { m_Timer = 90 },
            new Emplacement(RocketLauncher.Small, (-21, 9, 200)) { IsOurs = true, Falls = true }.Place(land),
            Company.Place(
                new Squad(SoldierType.Terrorist, 5, land.On(-30, 38)) { Area = Depot },
                new Squad(SoldierType.Terrorist, 4, land.On(-32, -10)) { Area = Depot }),
            new Guard("boar", -54, 28, 90) { Hunts = true, Health = 0.25f, Pace = 0.25f, After = 4 }.Place(land),
            new Guard("armorcar", -24, 55, 180) { Hunts = true, Health = 0.25f, Pace = 0.25f, After = 16 }.Place(land),
            new Guard("hornet", -23, -45, 0) { Hunts = true, Health = 0.25f, Pace = 0.25f, After = 28 }.Place(land),
            new Guard("rhino", -55, -52, 40) { Hunts = true, Health = 0.25f, Pace = 0.25f, After = 36 }.Place(land));
    }
}
