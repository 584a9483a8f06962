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
        new TimedSuccess { m_Timer = 110, reward = LevelRules.Coins(120) },
        new NpcKillLimit { m_KillsForSuccess = 10, reward = LevelRules.Coins(300) },
        new DontDie { m_MaxDie = 1, reward = LevelRules.Coins(300) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(-24, 14), 180)];

    // While the soldiers don't see the player, they walk about in this area.
    private static readonly Rect Depot = new(-42, -10, 36, 46);

    // The vehicles that attack the player drive to these places first, which are around the house in the ring.
    private static readonly (float X, float Z)[] Posts = [(-32, 0), (-41, 26), (-22, 24), (-41, 4)];

    // The next vehicle comes after this time even if the player hasn't destroyed the last one. So those who never fire face more
    // and more enemies.
    private const float MostSeconds = 17.5f;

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
        // The gun and the launcher fire slowly, because the player's own tank should do most of the work.
        Stage.Place(
            House,
            new TimedSuccess { m_Timer = 35 },
            [
                new Emplacement(GunStand.Template, (-29, 7.6f, 230)) { IsOurs = true, Pace = 0.12f }.Place(land),
                .. Hunters(8, "hornet", "armorcar"),
            ]);
        Stage.Place(
            House,
            new TimedSuccess { m_Timer = 35 },
            [
                new Emplacement(RocketLauncher.Small, (-21, 9, 200)) { IsOurs = true, Falls = true, Pace = 0.12f }.Place(land),
                Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(-30, 38)) { Area = Depot }),
                .. Hunters(8, "armorcar", "hornet", "boar"),
            ]);
        // This stage lasts longer than the level, whose clock stands while the player is away or waits for the tank's return.
        Stage.Place(
            House,
            new TimedSuccess { m_Timer = 300 },
            [
                Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(-32, -10)) { Area = Depot }),
                .. Hunters(16, "boar", "hornet", "armorcar"),
            ]);
    }

    /// <summary>
    /// Places vehicles that drive to the player one after the other, from all sides. Each falls at the first good hit, and then
    /// the next one comes, so that every player always has something to fight. They are no targets, because their arrows would
    /// lure the player out of the ring.
    /// </summary>
    private static IEnumerable<SceneObject> Hunters(int count, params string[] vehicles) => Enumerable.Range(0, count).Select(i =>
    {
        var (x, z) = Posts[i % Posts.Length];
        return new Guard(vehicles[i % vehicles.Length], x, z, 0)
        {
            Hunts = true,
            Role = Role.Helper,
            Health = 0.25f,
            Pace = 0.13f,
            After = 2 + i * MostSeconds,
        }.Place(GulchLand.Land);
    });
}
