/*
 * Sets up one campaign level on the bay map, as a chain of stages that leads to a single boss.
 * PlaceUnits first lays out what belongs to no stage: mines, gun stands, ammunition and two
 * squads. It then places three stages, for the squads, the guard vehicles and the boss. PlaceBoss
 * receives the last stage's object, because the boss stands shielded on the pier until that stage
 * begins.
 */
using Ironvale.Content.Equipment;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Content.Mines;
using Ironvale.Content.Trees;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The player has to destroy a heavy tank, the ferryman, which waits on the pier behind mines and gun stands.</summary>
public sealed class Ferryman : LanternBay.LanternBay
{
    public static readonly Template Rules = LevelRules.Make("FerrymanRules", static () =>
    [
        new KillBos { m_KillsForSuccess = 1, reward = LevelRules.Coins(60) },
        new NoPowerUp { reward = LevelRules.Coins(195) },
        new DontTakeDamageByMine { reward = LevelRules.Coins(195) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(BayLand.Land.On(5, -56), 350)];

    // The area between the village square and the pier, in which the guards drive about.
    private static readonly Rect Shore = new(-14, -36, 28, 48);

    private const int Boss = 0x5B3F8C;

    /// <summary>
    /// The y coordinate of the waypoints itself, unlike Guard.Above, which is added to the land's
    /// height.
    /// </summary>
    private const float PierHeight = 0.62f;

    // The ends of the part of the pier on which the ferryman drives.
    private static readonly (float X, float Z)[] Round = [(-27.3f, -33), (-28.6f, -18)];

    protected override void PlaceUnits()
    {
        var land = BayLand.Land;
        new Emplacement(
            MineTemplates.EnemyMine, (6.5f, -37, 0), (-2, -33.5f, 0), (-9.5f, -26, 0), (9.3f, -26, 0), (-4.5f, -9.5f, 0),
            (-1.5f, -13.5f, 0))
            .Place(land);
        new Emplacement(GunStand.Template, (-8.6f, -29.2f, 140), (-9, -11, 130)) { Pace = 0.6f }.Place(land);
        // Ammunition boxes also repair the tank, but a player who takes one doesn't get the star for picking up nothing.
        new Emplacement(PickupTemplates.Ammunition, (31, -50, 0), (13.5f, -11, 0), (-31.5f, -45, 0)).Place(land);
        Company.PlaceTargets(
            new Squad(SoldierType.Terrorist, 3, land.On(-9, -27)) { Area = new Rect(-16, -36, 16, 14) },
            new Squad(SoldierType.Terrorist, 2, land.On(-8, -13)) { Area = new Rect(-14, -18, 14, 16) });
        Opening.At(land.On(-28, -27.5f));
        // The limit is the sum of both squads above, 3 + 2 = 5, so change them together.
        Stage.Place(land.On(-8, -29), "Stage.ShoreSoldiers", new StageKillLimit { m_KillsForSuccess = 5 });
        // The three guards have the default role, Target, and match the limit of 3. The delays of
        // 40 and 80 seconds count from this stage's beginning, as the guards belong to it. Both
        // armoured cars have posts outside Shore: one at z = 34, while Shore ends at -36 + 48 =
        // 12.
        Stage.Place(
            land.On(2, 0),
            "Stage.FerrymanGuards",
            new TargetNpcKillLimit { m_KillsForSuccess = 3 },
            new Guard("hornet", 5, 6, 180) { Health = 0.5f, Pace = 0.1f, Speed = 0.5f, Area = Shore }.Place(land),
            new Guard("armorcar", -14, 34, 160) { Health = 0.5f, Pace = 0.1f, Speed = 0.75f, Area = Shore, After = 40 }
                .Place(land),
            new Guard("armorcar", 36, -14, 280) { Health = 0.5f, Pace = 0.1f, Speed = 0.75f, Area = Shore, After = 80 }
                .Place(land));
        var last = Stage.Place(land.On(-28, -27.5f), new KillBos { m_KillsForSuccess = 1 });
        PlaceBoss(land, last);
    }

    private static void PlaceBoss(HeightField land, SceneObject stage)
    {
        var round = new SceneObject("Round");
        foreach (var (x, z) in Round)
            new SceneObject("Point", round).Position = new Vector3(x, PierHeight, z);
        // Role.Boss keeps this tank out of the guards' limit. Above lifts its place off the land
        // and, being over 0, also makes Guard.Prepare give it the heavy mass.
        var boss = new Guard("rhino", -28, -27.5f, 60)
        {
            Awaits = stage,
            Role = Role.Boss,
            Health = 0.5f,
            Pace = 0.25f,
            Above = 2,
            Sight = 36,
            Colour = Boss,
            Mind = GameTrees.Ferryman,
        };
        // Place has already added Guard.Prepare, which sets Mind, to the same signal. This handler
        // then offers that tree the points, in the order of Round.
        boss.Place(land).Require<NetworkSpawnVehicle>().onSpawn.Add(tank =>
            tank.Require<BehaviourTree>().Offer(GameConsts.c_Behavior_WayPoints, round.Children.ToList()));
    }
}
