/*
 * Describes the desert map to BattleMap, from its bounds and spawn places to its light and
 * scenery. The shape and colours of the ground come from GulchLand, and the objects on it from
 * GulchScenery. BuildScenery is an iterator that works in steps and yields the share that is done,
 * so the scenery is complete only when the caller has run through it to the end.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>A mining town in the desert. A gorge separates it from its mine.</summary>
public class CopperGulch : BattleMap
{
    /// <summary>
    /// Light and Diorama.Place both use this colour, so the background matches the surroundings of
    /// the land.
    /// </summary>
    private const int Table = 0xEFE3CF;

    /// <summary>
    /// The ends lie on GulchLand.MainRoad, 0.05 above its height of 1. If they move, the gap
    /// between the poles in GulchScenery.BuildTown has to move too.
    /// </summary>
    private static readonly Vector3 RoadWest = new(-26.5f, 1.05f, 1.5f);
    private static readonly Vector3 RoadEast = new(-3, 1.05f, -2);
    private static readonly Bridge RoadBridge = new(7, 0xB98D5E, 0x7B5536, Wings: 3);

    private static readonly Vector3 RailwayWest = new(-4.5f, 1.05f, 39.7f);
    private static readonly Vector3 RailwayEast = new(16.5f, 1.05f, 29);
    private static readonly Bridge RailwayBridge = new(6.5f, 0xA57C52, 0x5F4630, HasTracks: true, Wings: 4.5f);

    public override Rect Bounds => new(-60, -60, 120, 120);

    protected override IReadOnlyList<Vector3> WaysOut => GulchLand.WaysOut;

    protected override float Outskirts => 12;

    protected override Template Dust => TerrainDust.Sand;

    protected override Template Crater => Craters.Sand;

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } = OnLand(
        (-55, -52, 40), (-54, -8, 90), (-54, 28, 100), (-54, 54, 130), (-24, 55, 170), (-4, -42, 30), (-24, 14, 180),
        (-2, -26, 60), (10, -54, 0), (2, -14, 0), (32, -13, 250), (34, 54, 200), (47, 50, 230), (55, 0, 270), (54, -52, 320),
        (44, 24, 240));

    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things => GulchScenery.Things;

    protected override IReadOnlyList<Vector3> MilitaryPosts { get; } = [GulchLand.Land.On(-30, 5), GulchLand.Land.On(-42, -40)];

    protected override IReadOnlyList<Vector3> RobberPosts { get; } = [GulchLand.Land.On(23, 10), GulchLand.Land.On(37, -30)];

    protected override IReadOnlyList<(Vector3 At, float Heading)> GunStands { get; } = OnLand(
        (-30.8f, 2.1f, 99), (-44.6f, -43.6f, 46), (17.5f, 18.1f, 247), (36.9f, -26.1f, 309));

    /// <summary>A few people celebrate in the High Street.</summary>
    protected override IEnumerable<Squad> Squads => [new Squad(SoldierType.Celebration, 5, GulchLand.Land.On(-41, 14))];

    public override void Light(Camera camera)
    {
        camera.Background = Color.FromRgb(Table);
        camera.Lighting.Sun = new(0.86f, 0.73f, 0.52f);
        camera.Lighting.Sky = new(0.37f, 0.42f, 0.53f);
        camera.Lighting.Earth = new(0.33f, 0.24f, 0.18f);
    }

    public override IEnumerable<float> BuildScenery()
    {
        Diorama.Place(GulchLand.Land, GulchLand.ColourAt, [0xC98A56, 0xA85F3C, 0x8A4A33, 0x6E3B2C], Table, borders: GulchLand.Borders);
        Diorama.Fence(Bounds);
        yield return 0.3f;
        var site = new Site(GulchLand.Land, seed: 4);
        // The water covers the whole land, but its level of -2.5 lies between the gorge's floor at
        // -2.3 and the river's bed at -3.1, so it shows only in the river.
        Water.Place(site.Land, new Rect(-72, -72, 144, 144), GulchLand.RiverLevel, 0x8FD0BE, 0x2F8E93);
        new Cliffs(site, GulchLand.ColourAt, 0x97472E, 0xC96F47, 0xDB9160, 0xBF6442).Line(GulchLand.Gorge)
            .AroundPlateau(2.4f, GulchLand.Mesa).AroundPit(GulchLand.Quarry)
            .Place(GulchLand.MainRoad, GulchLand.Railway);
        RoadBridge.Place(site, RoadWest, RoadEast);
        RailwayBridge.Place(site, RailwayWest, RailwayEast);
        yield return 0.5f;
        // The spawn places are kept free before GulchScenery scatters anything on the same site.
        foreach (var (at, _) in SpawnPlaces)
            site.Keep(at.X, at.Z, 4.5f);
        var scenery = new GulchScenery(site);
        scenery.BuildTown();
        scenery.BuildMine();
        yield return 0.7f;
        // Close and Plant draw from the same site.Chance, so another order would give other rocks
        // and plants from the same seed.
        scenery.Close(Bounds);
        scenery.Plant();
        scenery.Enliven();
        yield return 1;
    }

    /// <summary>
    /// Looks up the height on the land, so the places follow when its shape changes.
    /// </summary>
    private static (Vector3, float)[] OnLand(params (float X, float Z, float Heading)[] places) =>
        [.. places.Select(static place => (GulchLand.Land.On(place.X, place.Z), place.Heading))];
}
