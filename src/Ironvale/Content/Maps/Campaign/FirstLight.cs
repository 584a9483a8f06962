using Ironvale.Content.Items;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// The first level, which teaches driving and aiming. Damaged and therefore slow raiders guard the coast road in small groups,
/// each out of sight of the previous one. Their leader waits at the end of the road, by the lighthouse.
/// </summary>
public sealed class FirstLight : LanternBay.LanternBay
{
    public static readonly Template Rules = LevelRules.Make("FirstLightRules", static () =>
    [
        new NpcKillLimit { m_KillsForSuccess = 6, reward = LevelRules.Coins(30) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(120) },
        LevelRules.InTime(100, 120),
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(BayLand.Land.On(7, -56), 345)];

    protected override void PlaceUnits()
    {
        var land = BayLand.Land;
        // The first raider looks away from the player, towards the village.
        new Guard("armorcar", 3, -29, 0) { Health = 0.5f, Pace = 0.15f, Speed = 0.6f, Sight = 15 }.Place(land);
        // These shields lie on the player's way: on the bridge, and on the road to the lighthouse.
        new Emplacement(PickupTemplates.Shield, (4.4f, -17, 0)) { Height = 0.72f }.Place(land);
        new Emplacement(PickupTemplates.Shield, (-7, 20, 0), (-20, 42.5f, 0), (-37.5f, 44.5f, 0)).Place(land);
        // These boxes also repair the tank.
        new Emplacement(PickupTemplates.Ammunition, (8, 2, 0), (-12, 30, 0), (-41, 43.5f, 0)).Place(land);
        Stage.Place(land.On(3, -29), new NpcKillLimit { m_KillsForSuccess = 1 });
        Stage.Place(
            land.On(4, 3),
            new NpcKillLimit { m_KillsForSuccess = 2 },
            new Guard("armorcar", 8, 2, 200) { Health = 0.6f, Pace = 0.15f, Speed = 0.6f, Sight = 16 }.Place(land),
            new Guard("armorcar", 40, -16, 290)
            {
                Health = 0.6f,
                Pace = 0.15f,
                Speed = 0.6f,
                Area = new Rect(-4, -10, 30, 24),
                After = 8,
            }.Place(land));
        Stage.Place(
            land.On(-14, 34),
            new NpcKillLimit { m_KillsForSuccess = 2 },
            new Guard("boar", -13, 33, 160) { Health = 0.6f, Pace = 0.15f, Speed = 0.6f, Sight = 16, Area = new Rect(-24, 20, 24, 30) }
                .Place(land),
            new Guard("armorcar", -11, 52, 180) { Health = 0.6f, Pace = 0.15f, Speed = 0.6f, Sight = 16 }.Place(land));
        // The leader of the raiders.
        Stage.Place(
            land.On(-42, 41),
            new NpcKillLimit { m_KillsForSuccess = 1 },
            new Guard("hornet", -42, 38, 90) { Health = 0.8f, Pace = 0.15f, Speed = 0.6f, Sight = 16, Colour = 0x5B3F8C }.Place(land));
    }
}
