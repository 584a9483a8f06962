/*
 * Sets up the last level on the Emberworks map, from the rules and the player's start to the
 * enemies. PlaceUnits puts some units on the map at once and hands others to Stage.Place, which
 * keeps them inactive until their stage begins. The number of kills that a stage asks for has to
 * match the targets placed for it.
 */
using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The last level. It leads over the canal and past rocket launchers to the last boss in the casting yard.</summary>
public sealed class TheWorks : Emberworks.Emberworks
{
    public static readonly Template Rules = LevelRules.Make("TheWorksRules", static () =>
    [
        new KillBos { m_KillsForSuccess = 1, reward = LevelRules.Coins(350) },
        new DontDie { m_MaxDie = 2, reward = LevelRules.Coins(525) },
        LevelRules.InTime(240, 525),
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(EmberLand.Land.On(54, 56), 220)];

    private const int Boss = 0x5B3F8C;

    protected override void PlaceUnits()
    {
        var land = EmberLand.Land;
        // Neither guard is given to a stage, so both are there from the beginning. They are the
        // two targets of Stage.CanalTanks below.
        new Guard("armorcar", 22, 20, 30) { Health = 0.4f, Pace = 0.15f }.Place(land);
        new Guard("hornet", 46, 14, 30) { Health = 0.4f, Pace = 0.15f, Speed = 0.6f }.Place(land);
        Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(30, 28)) { Area = new Rect(16, 16, 26, 22) });
        Opening.At(land.On(12, -47));
        Stage.Place(land.On(30, 20), "Stage.CanalTanks", new TargetNpcKillLimit { m_KillsForSuccess = 2 });
        // The 3 kills are the emplacement's two launchers, which count through IsTarget, and the
        // boar.
        Stage.Place(
            land.On(44, -12),
            "Stage.WorksGuns",
            new TargetNpcKillLimit { m_KillsForSuccess = 3 },
            new Emplacement(RocketLauncher.Small, (45, -36, 10), (40, -24, 30)) { IsTarget = true, Pace = 0.2f, Health = 0.4f }
                .Place(land),
            new Guard("boar", 46, -27, 20) { Health = 0.4f, Pace = 0.15f }.Place(land));
        // The 2 kills are the porcupine and the armorcar. The squad comes from Company.Place, not
        // PlaceTargets, so its soldiers don't count.
        Stage.Place(
            land.On(8, -30),
            "Stage.YardTanks",
            new TargetNpcKillLimit { m_KillsForSuccess = 2 },
            new Guard("porcupine", -1.5f, -30.5f, 60) { Health = 0.4f, Pace = 0.15f }.Place(land),
            new Guard("armorcar", -12, -40, 60) { Health = 0.4f, Pace = 0.15f, Hunts = true }.Place(land),
            Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(20, -47)) { Area = new Rect(-4, -52, 36, 26) }));
        var last = Stage.Place(
            land.On(12, -47),
            new KillBos { m_KillsForSuccess = 1 },
            Company.Place(new Squad(SoldierType.Terrorist, 2, land.On(30, -26)) { Area = new Rect(6, -44, 30, 24) }));
        // The mammoth isn't among the stage's units. It is visible earlier and, through Awaits,
        // stands still until the last stage begins.
        new Guard("mammoth", 12, -47, 20) { Awaits = last, Role = Role.Boss, Health = 1.8f, Pace = 0.12f, Sight = 40, Colour = Boss }
            .Place(land);
    }
}
