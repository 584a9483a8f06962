/*
 * Sets up a chase after one ore lorry in three stages: the lookouts, the loaders and the chase
 * itself. PlaceUnits places the enemies of each stage, then the lorry, which awaits the last
 * stage, and finally the tunnel and the goal at the end of its route. Rules holds the objectives,
 * with the chase as the primary one.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// A lorry full of stolen ore drives over the bridge to the tunnel. The player has to stop it before it gets there.
/// </summary>
public sealed class RunawayOre : CopperGulch.CopperGulch
{
    /// <summary>
    /// The order matters, because LevelRules.Make makes the first objective primary. The lambda
    /// makes new objectives at each call, so one set of rules doesn't share them with another.
    /// </summary>
    public static readonly Template Rules = LevelRules.Make("RunawayOreRules", static () =>
    [
        new Chase { m_KillsForSuccess = 1, reward = LevelRules.Coins(80) },
        new DontDie { m_MaxDie = 1, reward = LevelRules.Coins(230) },
        new NpcKillLimit { m_KillsForSuccess = 8, reward = LevelRules.Coins(230) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-54, 54), 130)];

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        // Lookout builds the area from the position, 8 to each side: here x runs from -49 to -33
        // and z from 12 to 28.
        Lookout(-41, 20, 0);
        Lookout(-28, 10, 250);
        Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(-36, 34)) { Area = new Rect(-50, 24, 26, 20) });
        // This is the first point of the lorry's route, so the player sees where the chase will
        // begin.
        Opening.At(land.On(-44, -8));
        // The limit of 2 matches the two calls of Lookout above. The next stage asks for 4, which
        // are the boar and the three soldiers from PlaceTargets; its hornet is only a helper.
        Stage.Place(land.On(-34, 12), "Stage.Lookouts", new StageKillLimit { m_KillsForSuccess = 2 });
        // In the second stage of the level, the robbers load the lorry.
        Stage.Place(
            land.On(-44, -10),
            "Stage.OreLoaders",
            new StageKillLimit { m_KillsForSuccess = 4 },
            new Guard("boar", -54, -8, 60) { Health = 0.35f, Pace = 0.1f, Role = Role.StageTarget }.Place(land),
            new Guard("hornet", -23, -45, 330)
            {
                Health = 0.35f,
                Pace = 0.1f,
                Role = Role.Helper,
                Area = new Rect(-54, -30, 34, 36),
            }.Place(land),
            Company.PlaceTargets(
                new Squad(SoldierType.Terrorist, 3, land.On(-44, -10)) { Area = new Rect(-54, -22, 24, 24) }));
        // The stage is kept in a variable for the lorry below. Both vehicles here are helpers, and
        // the limit of 1 matches the single lorry.
        var chase = Stage.Place(
            land.On(-30, 1),
            new TargetNpcKillLimit { m_KillsForSuccess = 1 },
            new Guard("boar", 12, -12, 300) { Health = 0.3f, Pace = 0.1f, Role = Role.Helper }.Place(land),
            new Guard("hornet", 38, 16, 250) { Health = 0.3f, Pace = 0.1f, Role = Role.Helper }.Place(land),
            Company.Place(
                new Squad(SoldierType.Terrorist, 4, land.On(6, 4)) { Area = new Rect(0, -10, 20, 20) },
                new Squad(SoldierType.Terrorist, 4, land.On(42, -4)) { Area = new Rect(30, -16, 26, 24) }));
        // The points are passed in driving order, from the loading place to the tunnel. The last
        // one has to equal the position of the goal below.
        new Convoy(
            (-44, -8), (-27, 1), (-4, -2), (12, -3), (23, 10), (29.5f, 17), (29.5f, 23), (35.5f, 28), (43, 27), (46, 20), (45, 14),
            (54, 8), (50, -4), (46, -10), (57, -11))
        {
            Awaits = chase,
            Speed = 1,
            Haste = 6.5f,
            Health = 210,
            Look = OreLorry.Model,
        }
            .Place(land);
        // The tunnel needs no collider, because it stands at the edge of the land, where tanks can't drive.
        var tunnel = new SceneObject("Tunnel");
        // The tunnel stands 4.5 beyond the end of the route (61.5 - 57) at the same z, so the
        // lorry reaches the goal before the portal.
        tunnel.SetPose(land.On(61.5f, -11), Rotations.FromEuler(0, 270, 0));
        tunnel.Add(new MeshRenderer { Mesh = RailwayThings.Portal.Looks[0] });
        new Goal(57, -11) { IsMarked = false, Visitors = GameLayers.Vehicles }.Place(land);
    }

    /// <summary>Places a vehicle that drives about near its place.</summary>
    private static void Lookout(float x, float z, float heading) =>
        new Guard("armorcar", x, z, heading)
        {
            Health = 0.3f,
            Pace = 0.1f,
            Speed = 0.5f,
            Role = Role.StageTarget,
            Area = new Rect(x - 8, z - 8, 16, 16),
        }
            .Place(GulchLand.Land);
}
