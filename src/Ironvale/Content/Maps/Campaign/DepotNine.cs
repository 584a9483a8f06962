using Ironvale.Content.Equipment;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// The player has to hold the depot against several waves of enemies. A gun stand and later a rocket launcher help the player and
/// fire by themselves.
/// </summary>
public sealed class DepotNine : CopperGulch.CopperGulch
{
    /// <summary>A board with a 9. It faces the camera.</summary>
    private static readonly Mesh Sign = new MeshBuilder().Vary(0)
        .Plain(0x7A5A3E).BothSides(static side => side.Box(new(1.1f, 0.5f, 0.1f), new(0.2f, 3, 0.2f), 0.02f))
        .Plain(0x1A2440).Box(new(0, 2.6f, 0), new(3.2f, 4, 0.16f), 0.06f)
        .Plain(0xFFC23C)
        .Box(new(0, 4, -0.1f), new(1.9f, 0.5f, 0.1f), 0.02f)
        .Box(new(0, 2.6f, -0.1f), new(1.9f, 0.5f, 0.1f), 0.02f)
        .Box(new(0, 1.2f, -0.1f), new(1.9f, 0.5f, 0.1f), 0.02f)
        .Box(new(-0.7f, 3.3f, -0.1f), new(0.5f, 1.6f, 0.1f), 0.02f)
        .Box(new(0.7f, 2.6f, -0.1f), new(0.5f, 3.2f, 0.1f), 0.02f)
        .Build("sign of the depot");

    /// <summary>The house with the blue roof beside the player's start.</summary>
    private static readonly Vector3 House = GulchLand.Land.On(-32, 17);

    public static readonly Template Rules = LevelRules.Make("DepotNineRules", static () =>
    [
        new TimedSuccess { m_Timer = 110, reward = LevelRules.Coins(400) },
        new NpcKillLimit { m_KillsForSuccess = 10, reward = LevelRules.Coins(160) },
        new DontDie { m_MaxDie = 1, reward = LevelRules.Coins(160) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-24, 14), 180)];

    // Railings would close the way from the depot.
    protected override float BridgeWings => 0;

    // While the soldiers don't see the player, they walk about in this area.
    private static readonly Rect Depot = new(-42, -10, 36, 46);

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        var sign = new SceneObject("Sign") { Position = House + 5 * Vector3.UnitY, Rotation = Rotations.FromEuler(0, 34, 0) };
        sign.Add(new MeshRenderer { Mesh = Sign });
        HeldPlace.Place(land.On(-34, 14), 18);
        // These soldiers force the player to keep moving: they hardly hit a moving tank, but destroy one that stands still.
        Company.Place(
            new Squad(SoldierType.Terrorist, 3, land.On(-37, 30)) { Area = Depot },
            new Squad(SoldierType.Terrorist, 3, land.On(-32, -10)) { Area = Depot });
        Stage.Place(
            House,
            new TimedSuccess { m_Timer = 35 },
            // The gun and the launcher fire slowly, because a player who never fires shouldn't win.
            new Emplacement(GunStand.Template, (-29, 7.6f, 230)) { IsOurs = true, Pace = 0.4f }.Place(land),
            Hunter("hornet", -54, -8, 60, health: 0.2f),
            Hunter("armorcar", -54, 54, 130, health: 0.2f, after: 15));
        // In the second part of the level, a rocket launcher fights on the player's side.
        Stage.Place(
            House,
            new TimedSuccess { m_Timer = 90 },
            new Emplacement(RocketLauncher.Small, (-21, 9, 200)) { IsOurs = true, Falls = true, Pace = 0.42f }.Place(land),
            Company.Place(
                new Squad(SoldierType.Terrorist, 4, land.On(-30, 38)) { Area = Depot },
                new Squad(SoldierType.Terrorist, 3, land.On(-32, -10)) { Area = Depot }),
            Hunter("boar", -54, 28, 90, health: 0.25f, after: 6),
            Hunter("armorcar", -24, 55, 180, health: 0.25f, after: 26),
            Hunter("hornet", -23, -45, 0, health: 0.25f, after: 44),
            Hunter("rhino", -55, -52, 40, health: 0.25f, after: 58));
    }

    /// <summary>
    /// Places a vehicle that drives to the player. It is no target, because its arrow would lure the player out of the ring.
    /// </summary>
    private static SceneObject Hunter(string vehicle, float x, float z, float heading, float health, float after = 0) =>
        new Guard(vehicle, x, z, heading) { Hunts = true, IsTarget = false, Health = health, Pace = 0.22f, After = after }
            .Place(GulchLand.Land);
}
