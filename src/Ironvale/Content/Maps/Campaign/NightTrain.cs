/*
 * Sets up a night level in which three lorries drive to the same exit and have to be destroyed on
 * the way. Rules supplies the objectives, Starts the player's position, and PlaceUnits puts
 * enemies, stages, lorries and the exit on the land. PlaceUnits makes a stage for the lookouts and
 * then one for each lorry, so the kill limits have to agree with the units placed around them.
 */
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Models;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Three lorries cross the town at night. The player has to destroy them before they reach the other end.</summary>
public sealed class NightTrain : Emberworks.Emberworks
{
    /// <summary>
    /// LevelRules.Make marks the first objective as primary, so ChaseAndDestroy has to stay on top.
    /// Its 3 kills match the three convoys in PlaceUnits.
    /// </summary>
    public static readonly Template Rules = LevelRules.Make("NightTrainRules", static () =>
    [
        new ChaseAndDestroy { m_KillsForSuccess = 3, reward = LevelRules.Coins(250) },
        new DontDie { m_MaxDie = 1, reward = LevelRules.Coins(415) },
        new NoPowerUp { reward = LevelRules.Coins(415) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(EmberLand.Land.On(-44, 56), 170)];

    protected override void PlaceUnits()
    {
        var land = EmberLand.Land;
        // This vehicle, the next one and the two soldiers from PlaceTargets make up the limit of 4
        // in "Stage.Lookouts". With fewer targets the limit could not be reached.
        new Guard("armorcar", -18, 56, 270) { Health = 0.4f, Pace = 0.07f, Role = Role.StageTarget }.Place(land);
        new Guard("hornet", -36, 24, 340) { Health = 0.4f, Pace = 0.07f, Speed = 0.6f, Role = Role.StageTarget }
            .Place(land);
        Company.PlaceTargets(new Squad(SoldierType.Terrorist, 2, land.On(-40, 40)) { Area = new Rect(-54, 28, 30, 28) });
        // The camera first shows the point where the first lorry's route begins, so the two
        // positions belong together.
        Opening.At(land.On(-30, 22));
        Stage.Place(land.On(-26, 40), "Stage.Lookouts", new StageKillLimit { m_KillsForSuccess = 4 });
        var first = Stage.Place(
            land.On(-20, 22),
            new TargetNpcKillLimit { m_KillsForSuccess = 1 },
            new Guard("hornet", -55, 22, 90) { Hunts = true, Health = 0.4f, Pace = 0.07f, Role = Role.Helper }.Place(land),
            Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(-12, 26)) { Area = new Rect(-24, 16, 24, 16) }));
        // Unlike the later lorries, this one is not an argument of its stage. Awaits ties it to
        // the stage, which therefore has to be made first.
        new Convoy((-30, 22), (0, 21), (36, 25), (57, 26.5f)) { Awaits = first, Speed = 0.8f, Haste = 4, Health = 65 }
            .Place(land);
        // The arguments are evaluated before the call, so the lorry and its escort are already
        // placed when the stage receives them. From (0, 21) on, the route repeats the first
        // lorry's points.
        Stage.Place(
            land.On(-12, 0),
            new TargetNpcKillLimit { m_KillsForSuccess = 1 },
            new Convoy((-12, -46), (-12, -12), (-12, 20), (0, 21), (36, 25), (57, 26.5f))
            {
                Speed = 0.8f,
                Haste = 4,
                Health = 80,
            }
                .Place(land),
            new Guard("boar", -14, -34, 0) { Health = 0.4f, Pace = 0.07f, Hunts = true, Role = Role.Helper }.Place(land),
            new Guard("armorcar", 30, 28, 270) { Health = 0.4f, Pace = 0.07f, Role = Role.Helper }.Place(land),
            Company.Place(
                new Squad(SoldierType.Terrorist, 3, land.On(22, 30)) { Area = new Rect(12, 18, 24, 20) },
                Caller(land.On(-4, 30))));
        // This route shares only its last point with the other two.
        Stage.Place(
            land.On(46, -20),
            new TargetNpcKillLimit { m_KillsForSuccess = 1 },
            new Convoy((-4, -49), (20, -50), (44, -48), (47, -20), (48, 4.5f), (57, 26.5f))
            {
                Speed = 0.8f,
                Haste = 4,
                Health = 100,
            }
                .Place(land),
            new Guard("boar", 46, -6, 0) { Health = 0.4f, Pace = 0.07f, Role = Role.Helper }.Place(land),
            new Guard("hornet", 20, -46, 90) { Hunts = true, Health = 0.4f, Pace = 0.07f, Role = Role.Helper, After = 10 }
                .Place(land),
            Company.Place(
                new Squad(SoldierType.Terrorist, 3, land.On(46, -30)) { Area = new Rect(34, -44, 24, 30) },
                Caller(land.On(36, -22))));
        new Emplacement(SupplyCrate.Smoke, (8, 25, 0), (-13.5f, 8.5f, 0), (30, -46, 0), (50, -8, 0)).Place(land);
        // All three routes end at exactly this point. If it moves, the last point of each route
        // has to move with it.
        new Goal(57, 26.5f) { IsMarked = false, Visitors = GameLayers.Vehicles }.Place(land);
    }

    /// <summary>Makes a soldier who stands still and throws smoke grenades, which call jets.</summary>
    private static Squad Caller(Vector3 at) =>
        new(SoldierType.Terrorist, 1, at) { Weapons = EnumWeaponSoldier.GreeSmokeGranade, Holds = true };
}
