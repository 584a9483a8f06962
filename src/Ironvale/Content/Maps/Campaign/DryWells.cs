using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// The player collects crates of water that come by parachute, one after the other. Robbers come for them by helicopter.
/// </summary>
public sealed class DryWells : CopperGulch.CopperGulch
{
    public static readonly Template Rules = LevelRules.Make("DryWellsRules", static () =>
    [
        new Collection { m_CollectionLimit = 5, reward = LevelRules.Coins(100) },
        LevelRules.InTime(180, 265),
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(265) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(GulchLand.Land.On(55, 0), 270)];

    protected override void PlaceUnits()
    {
        var land = GulchLand.Land;
        Pods.Place(land, from: land.On(54, -52), (38, -6), (23, 8), (6, -8), (10, -46), (44, 22));
        // Stands beside the second crate's landing place. Without it, players who never fire would often win.
        new Guard("armorcar", 18, 12, 90) { Health = 0.12f, Role = Role.Helper }.Place(land);
        Hunter("armorcar", 2, -14, 60, after: 10).Place(land);
        Hunter("hornet", 10, -54, 0, after: 25).Place(land);
        Hunter("boar", 54, -52, 320, after: 40).Place(land);
    }

    private static Guard Hunter(string vehicle, float x, float z, float heading, float after) =>
        new(vehicle, x, z, heading) { Hunts = true, Health = 0.12f, Pace = 0.5f, Role = Role.Helper, After = after };
}
