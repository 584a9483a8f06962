/*
 * Sets up a level about four rocket launchers, whose destruction is the primary objective.
 * PlaceUnits places all launchers at once and splits them over two stages of two kills each, while
 * Rules counts all four for the level. A change to the number of launchers therefore touches both
 * methods of counting.
 */
using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Mines;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// The player has to destroy four rocket launchers, which guard the radio station together with mines, vehicles and soldiers.
/// </summary>
public sealed class RadioSilence : Frostmere.Frostmere
{
    /// <summary>
    /// The launchers come first because LevelRules.Make makes the first objective primary. InTime
    /// takes 180 seconds and then 360 coins.
    /// </summary>
    public static readonly Template Rules = LevelRules.Make("RadioSilenceRules", static () =>
    [
        new TargetNpcKillLimit { m_KillsForSuccess = 4, reward = LevelRules.Coins(180) },
        LevelRules.InTime(180, 360),
        new DontTakeDamageByMine { reward = LevelRules.Coins(360) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(FrostLand.Land.On(56, -22), 270)];

    protected override void PlaceUnits()
    {
        var land = FrostLand.Land;
        new Emplacement(RocketLauncher.Small, (42, 4, 180), (14, 30, 150), (36, 30, 180), (48.6f, 29.3f, 180))
        {
            // The initializer applies to all four positions, which gives the 4 targets that Rules
            // asks for.
            IsTarget = true,
            Pace = 0.3f,
            Health = 0.4f,
        }
            .Place(land);
        new Emplacement(MineTemplates.EnemyMine, (50, 16, 0), (55, 17, 0), (45, 10, 0), (26, 35, 0), (33, 12, 0)).Place(land);
        new Guard("armorcar", 14, 38, 120) { Health = 0.45f, Pace = 0.3f, Role = Role.Helper }.Place(land);
        Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(46, -6)) { Area = new Rect(36, -14, 22, 18) });
        // This stage gets no units of its own, because the launchers are already placed. The limit
        // is a plain count and names no particular launcher.
        Stage.Place(land.On(42, 4), new TargetNpcKillLimit { m_KillsForSuccess = 2 });
        Stage.Place(
            land.On(40, 32),
            new TargetNpcKillLimit { m_KillsForSuccess = 2 },
            new Guard("armorcar", 41, 35, 160) { Health = 0.45f, Pace = 0.3f, Role = Role.Helper }.Place(land),
            new Guard("hornet", 55, 52, 220) { Hunts = true, Health = 0.45f, Pace = 0.3f, Role = Role.Helper, After = 8 }
                .Place(land),
            Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(40, 36)) { Holds = true, Idling = 2 }));
    }
}
