/*
 * Describes the Frostmere map to its base class: bounds, light, spawn places, posts and scenery.
 * The lists of places are turned into points on the land when the map object is created, while
 * Things come from FrostScenery. BuildScenery is an iterator, so its work runs step by step as the
 * caller enumerates it, and the scenery is complete only once the last value, 1, is reached.
 */
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>A village beside a frozen lake. The ice carries tanks; explosions can break it except near the shore.</summary>
public class Frostmere : BattleMap
{
    private const int Table = 0xC9D4E4;

    public override Rect Bounds => new(-60, -60, 120, 120);

    protected override float Outskirts => 12;

    protected override Template Dust => TerrainDust.Snow;

    protected override Template Crater => Craters.Snow;

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } = OnLand(
        (-54, -18, 80), (-53, 25, 100), (-54, 52, 130), (-30, 56, 170), (6, 56, 190), (28, 56, 200), (55, 55, 220),
        (56, 8, 260), (56, -22, 270), (55, -52, 310), (32, -56, 330), (6, -57, 0), (-20, -58, 20), (-52, -56, 40),
        (10, 34, 200), (-36, -22, 60));

    protected override IReadOnlyList<Vector3> MilitaryPosts { get; } = [FrostLand.Land.On(-24, 40), FrostLand.Land.On(-38, 20)];

    protected override SoldierType Garrison => SoldierType.MilitaryGree2;

    protected override IReadOnlyList<Vector3> RobberPosts { get; } = [FrostLand.Land.On(47, -14), FrostLand.Land.On(20, -52)];

    /// <summary>
    /// Each post, military or robber, has a gun stand within 6 of it in GunStands, in the same
    /// order. A post that moves needs its stand moved too.
    /// </summary>
    protected override IReadOnlyList<(Vector3 At, float Heading)> GunStands { get; } = OnLand(
        (-27.6f, 38.1f, 149), (-40.2f, 16.8f, 118), (44.4f, -9.2f, 287), (24.7f, -52.2f, 339));

    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things => FrostScenery.Things;

    public override void Light(Camera camera)
    {
        camera.Background = Color.FromRgb(Table);
        camera.Lighting.Sun = new(0.94f, 0.74f, 0.55f);
        camera.Lighting.Sky = new(0.23f, 0.35f, 0.62f);
        camera.Lighting.Earth = new(0.16f, 0.22f, 0.38f);
        // Points down at about 30 degrees to the horizontal, which gives a low sun.
        camera.Lighting.SunDirection = Vector3.Normalize(new Vector3(0.41f, -0.5f, -0.76f));
    }

    public override IEnumerable<float> BuildScenery()
    {
        Diorama.Place(FrostLand.Land, FrostLand.ColourAt, [0xDCE7F3, 0x7E8AA0, 0x5E6880, 0x454E66], Table, unrest: 0.016f, borders: FrostLand.Borders);
        Diorama.Fence(Bounds);
        yield return 0.3f;
        // The fixed seed repeats the same random draws at each build, so a layout changes only
        // with the code that draws from it.
        var site = new Site(FrostLand.Land, seed: 8);
        Water.Place(site.Land, new Rect(-44, -44, 94, 84), FrostLand.WaterLevel, 0x1D4A73, 0x123A5A);
        IceSheet.PlaceAll(site);
        ColdWater.Place(FrostLand.Lake);
        Ledge.Place(site.Land, FrostLand.Inside(1.8f), 0.34f, IceField.Level - 0.2f, 5, 0xEEF4FB, 0x7C96C8);
        new Cliffs(site, FrostLand.ColourAt, 0x6E7A94, 0x8894AC, 0xA9B5CA, 0x7C88A2)
            .AroundPlateau(2.4f, FrostLand.StationHill).AroundPlateau(2.4f, FrostLand.MillHill).Place();
        yield return 0.5f;
        // Reserved before the scenery goes down, so that the site knows these places by the time
        // Plant scatters its trees.
        foreach (var (at, _) in SpawnPlaces)
            site.Keep(at.X, at.Z, 4.5f);
        var scenery = new FrostScenery(site);
        scenery.BuildVillage();
        scenery.BuildStation();
        scenery.BuildMill();
        scenery.BuildLake();
        yield return 0.7f;
        scenery.Close(Bounds);
        scenery.Plant();
        FrostScenery.Enliven();
        yield return 1;
    }

    /// <summary>
    /// Takes the land's height without asking about the lake, unlike the helper in FrostScenery, so
    /// the places given must lie off the ice.
    /// </summary>
    private static (Vector3, float)[] OnLand(params (float X, float Z, float Heading)[] places) =>
        [.. places.Select(static place => (FrostLand.Land.On(place.X, place.Z), place.Heading))];
}
