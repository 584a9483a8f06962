/*
 * Describes the bay to the game: its bounds, the places of players, soldiers and robbers, its
 * light and its scenery. The places are written as x and z, and BayLand.Land adds their heights
 * while the map object is constructed. BuildScenery is an iterator: it does the next part of the
 * work each time the caller asks for another progress value, so the scenery is complete only when
 * the caller has read it to the end.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>A fishing village between a lighthouse and a windmill.</summary>
public class LanternBay : BattleMap
{
    private const int Table = 0xEFE6D2;

    public override Rect Bounds => new(-60, -60, 120, 120);

    protected override float Outskirts => 12;

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } = OnLand(
        (-52, 17, 90), (-38, 40, 150), (-20, 55, 160), (4, 56, 180), (30, 56, 200), (55, 53, 220), (56, 14, 250),
        (56, -28, 270), (54, -57, 310), (31, -56, 330), (1, -56, 0), (-31, -50, 20), (-49, -43, 50), (-52, -10, 80),
        (14, 35, 200), (23, -18, 300));

    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things => BayScenery.Things;

    protected override IReadOnlyList<Vector3> MilitaryPosts { get; } = [BayLand.Land.On(-10, 28), BayLand.Land.On(-28, 40)];

    protected override SoldierType Garrison => SoldierType.CityPolice;

    protected override IReadOnlyList<Vector3> RobberPosts { get; } = [BayLand.Land.On(3, -44), BayLand.Land.On(36, -10)];

    /// <summary>
    /// One stand for each post, first those of MilitaryPosts and then those of RobberPosts, at most
    /// 8 metres away. Move a post and its stand together.
    /// </summary>
    protected override IReadOnlyList<(Vector3 At, float Heading)> GunStands { get; } = OnLand(
        (-14.7f, 34.3f, 160), (-26.4f, 42.8f, 145), (5.2f, -46.5f, 356), (33.1f, -9.4f, 286));

    public override void Light(Camera camera)
    {
        camera.Background = Color.FromRgb(Table);
        camera.Lighting.Sun = new(0.9f, 0.79f, 0.6f);
        camera.Lighting.Sky = new(0.37f, 0.45f, 0.57f);
        camera.Lighting.Earth = new(0.27f, 0.25f, 0.2f);
    }

    public override IEnumerable<float> BuildScenery()
    {
        Diorama.Place(BayLand.Land, BayLand.ColourAt, [0x8A6540, 0x6B4A30, 0x54402F, 0x463830], Table, borders: BayLand.Borders);
        Diorama.Fence(Bounds);
        yield return 0.3f;
        var site = new Site(BayLand.Land, seed: 6);
        // The water covers Bounds and the Outskirts around them: -60 - 12 = -72, and 120 + 2 * 12
        // = 144. The numbers here must be changed along with those.
        Water.Place(site.Land, new Rect(-72, -72, 144, 144), BayLand.SeaLevel, 0x8ADACB, 0x2A86A6);
        new Cliffs(site, BayLand.ColourAt, 0x8E8A84, 0xA39E95, 0x7D7A76, 0xB3AEA4)
            .AroundPlateau(2.4f, BayLand.MillHill)
            .AroundPlateau(2.4f, BayLand.Promontory)
            .Place();
        new Bridge(6.4f, 0xB7B0A4, 0x8F8C86).Place(site, new(4.6f, 0.72f, -10.5f), new(4.2f, 0.72f, -23.5f));
        yield return 0.5f;
        // The site learns the spawn places before BayScenery starts to use it, so that building
        // and planting can take them into account.
        foreach (var (at, _) in SpawnPlaces)
            site.Keep(at.X, at.Z, 4.5f);
        var scenery = new BayScenery(site);
        scenery.BuildVillage();
        scenery.BuildHarbour();
        scenery.BuildFarms();
        yield return 0.7f;
        scenery.Close(Bounds);
        scenery.Plant();
        BayScenery.Enliven();
        yield return 1;
    }

    private static (Vector3, float)[] OnLand(params (float X, float Z, float Heading)[] places) =>
        [.. places.Select(static place => (BayLand.Land.On(place.X, place.Z), place.Heading))];
}
