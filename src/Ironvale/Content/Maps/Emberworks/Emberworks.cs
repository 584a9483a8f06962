/*
 * Describes the map to the BattleMap base class through overrides and builds its scenery in steps.
 * The ground comes from EmberLand and the objects from EmberScenery. Places are written as x and
 * z, and the land supplies their height when the map object is created.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>A steelworks and its town at dusk, with a canal between them and a dangerous train.</summary>
public class Emberworks : BattleMap
{
    /// <summary>
    /// Used for both the background and the diorama, so that the two blend.
    /// </summary>
    private const int Table = 0x3A3550;

    public override Rect Bounds => new(-60, -60, 120, 120);

    protected override float Outskirts => 12;

    protected override Template Dust => TerrainDust.Paving;

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } = OnLand(
        (-55, 22, 90), (-44, 56, 170), (-18, 56, 180), (14, 56, 190), (54, 56, 220), (56, 26, 260), (56, 14, 250),
        (56, -24, 280), (55, -54, 320), (10, -51, 0), (-12, -56, 0), (-42, -54, 30), (-56, -16, 80), (-56, -36, 60),
        (-12, 22, 180), (21, 32, 200));

    protected override IReadOnlyList<Vector3> MilitaryPosts { get; } = [EmberLand.Land.On(2, 30), EmberLand.Land.On(24, 46)];

    protected override SoldierType Garrison => SoldierType.MilitaryGree;

    protected override IReadOnlyList<Vector3> RobberPosts { get; } = [EmberLand.Land.On(-16, -26), EmberLand.Land.On(-44, -38)];

    protected override IReadOnlyList<(Vector3 At, float Heading)> GunStands { get; } = OnLand(
        (-3, 25.3f, 184), (19.6f, 50.3f, 208), (-11.7f, -28.6f, 32), (-40.7f, -41.8f, 49));

    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things => EmberScenery.Things;

    /// <summary>A few zombies near the works.</summary>
    protected override IEnumerable<Squad> Squads => [new Squad(SoldierType.Zumbi, 4, EmberLand.Land.On(42, -40))];

    public override void Light(Camera camera)
    {
        camera.Background = Color.FromRgb(Table);
        camera.Lighting.Sun = new(0.72f, 0.47f, 0.43f);
        camera.Lighting.Sky = new(0.23f, 0.28f, 0.48f);
        camera.Lighting.Earth = new(0.14f, 0.11f, 0.18f);
        camera.Lighting.VehicleGlow = 0.85f;
        // The vector points downwards, the way the light travels: from the north-west, at about 35
        // degrees.
        camera.Lighting.SunDirection = Vector3.Normalize(new Vector3(0.51f, -0.58f, -0.64f));
    }

    /// <summary>
    /// Runs only as far as the caller enumerates it, and yields the share of work done. Stopping
    /// before 1 leaves scenery out.
    /// </summary>
    public override IEnumerable<float> BuildScenery()
    {
        Diorama.Place(EmberLand.Land, EmberLand.ColourAt, [0x55506A, 0x4A3A44, 0x3C2E3C, 0x2E2434], Table, unrest: 0.025f, borders: EmberLand.Borders);
        Diorama.Fence(Bounds);
        yield return 0.3f;
        var site = new Site(EmberLand.Land, seed: 11);
        // A flat sheet that shows only where the land lies below -0.9, in the canal.
        Water.Place(site.Land, new Rect(-72, -20, 144, 44), EmberLand.WaterLevel, 0x30386A, 0x262A56);
        var scenery = new EmberScenery(site);
        scenery.BuildCanal();
        yield return 0.5f;
        // Reserved before Plant scatters things, so that vehicles have room to appear.
        foreach (var (at, _) in SpawnPlaces)
            site.Keep(at.X, at.Z, 4.5f);
        scenery.BuildRailway();
        scenery.BuildTown();
        scenery.BuildWorks();
        yield return 0.7f;
        // Close comes before Plant, and both draw from the site's random source, so swapping them
        // changes the map.
        scenery.Close(Bounds);
        scenery.Plant();
        yield return 1;
    }

    /// <summary>
    /// Unlike EmberScenery.On, this doesn't lift places out of the canal, so they must be on dry
    /// land.
    /// </summary>
    private static (Vector3, float)[] OnLand(params (float X, float Z, float Heading)[] places) =>
        [.. places.Select(static place => (EmberLand.Land.On(place.X, place.Z), place.Heading))];
}
