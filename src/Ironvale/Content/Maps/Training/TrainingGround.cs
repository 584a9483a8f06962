using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Training;

/// <summary>
/// The map of the training: two camps on a meadow, with a shooting range between them. From every place, at least one corner is
/// so far away that the player has to look for an enemy there.
/// </summary>
public sealed class TrainingGround : BattleMap
{
    private const int Table = 0xEFE6D2;
    private const float Level = 0.4f;

    // Players start in these corners. They are so far from the hedges that a player can drive straight on in any direction for
    // long enough to pass the first lesson.
    private static readonly Vector2[] Corners = [new(-43, -26), new(-43, 26), new(43, 26), new(43, -26)];

    private static readonly Way Track = new(
        7, new(-43, Level, -26), new(-36, Level, 0), new(-12, Level, 4), new(12, Level, -4), new(36, Level, 0),
        new(43, Level, 26));

    // The track ends in trodden places, where the tanks start.
    private static readonly PaintedRoads PaintedTrack = new(
        0xDDC28F, 0xC6A873,
        [Track, .. Corners.Select(static at => new Way(14, new(at.X, Level, at.Y), new(at.X + 0.1f, Level, at.Y)))]);

    private static readonly HeightField Land = new LandShape()
        .Then(static (_, _) => Level)
        .Hills(0.3f, 26)
        .Road(Track, 4)
        .Build(144);

    private static readonly Prop Tent = new(
        Prop.Variants(1, static (b, _) =>
        {
            Scenes.OutpostCamp.AddTent(b);
            return b;
        }), new(3.4f, 2, 3));

    private static readonly Prop Tower = new(
        Prop.Variants(1, static (b, _) =>
        {
            Scenes.OutpostCamp.AddTower(b);
            return b;
        }), new(2.8f, 5, 2.8f));

    /// <summary>A target with rings on both sides, which falls when it is hit.</summary>
    private static readonly LooseProp Target = new(Prop.Variants(1, static (b, _) =>
    {
        b.Plain(0x8F6B47).BothSides(static side => side.Box(new(0.6f, 0.7f, 0.08f), new(0.12f, 1.4f, 0.12f), 0.02f));
        for (var ring = 0; ring < 4; ring++)
            b.Plain(ring % 2 == 0 ? 0xF7F1E4 : 0xD9503F).Cylinder(
                new(0, 1.9f, ring * 0.03f), new(0, 1.9f, -0.1f - ring * 0.03f), 1.1f - ring * 0.28f, sides: 16);
        return b;
    }), new(2, 2.9f, 0.3f), 40, Substance.Wood);

    public override Rect Bounds => new(-54, -39, 108, 78);

    protected override float Outskirts => 10;

    /// <summary>No crates fall from the sky: the lessons place the items that they need.</summary>
    protected override bool HasCrates => false;

    protected override IReadOnlyList<(Vector3 At, float Heading)> SpawnPlaces { get; } =
        [.. Corners.Select(static at => (Land.On(at.X, at.Y), at.X < 0 ? 90f : 270f))];

    protected override IEnumerable<(Template What, Vector3 At, float Heading)> Things =>
    [
        // The straight way between the lessons' places stays free.
        (Cover.Sandbags, Land.On(-10, 11), 60), (Cover.Sandbags, Land.On(10, -11), 60), (Cover.Sandbags, Land.On(-24, 11), 100),
        (Cover.Sandbags, Land.On(24, -11), 100), (Cover.Hay, Land.On(-7.2f, 19), 0), (Cover.Hay, Land.On(7.2f, -19), 0),
        (Cover.Crates, Land.On(-30, -9), 10), (Cover.Crates, Land.On(30, 9), 40),
    ];

    public override void Light(Camera camera)
    {
        camera.Background = Color.FromRgb(Table);
        camera.Lighting.Sun = new(0.92f, 0.8f, 0.6f);
        camera.Lighting.Sky = new(0.37f, 0.45f, 0.57f);
        camera.Lighting.Earth = new(0.27f, 0.25f, 0.2f);
    }

    public override IEnumerable<float> BuildScenery()
    {
        Diorama.Place(Land, ColourAt, [0x8A6540, 0x6B4A30, 0x54402F, 0x463830], Table, borders: PaintedTrack.Borders);
        Diorama.Fence(Bounds);
        yield return 0.4f;
        var site = new Site(Land, seed: 9);
        site.Keep(Track, 1);
        foreach (var (at, _) in SpawnPlaces)
            site.Keep(at.X, at.Z, 8);
        foreach (var (_, at, _) in Things)
            site.Keep(at.X, at.Z, 3);
        BuildCamp(site, 1);
        BuildCamp(site, -1);
        for (var i = 0; i < 6; i++)
        {
            site.Put(Target, -18 + i * 7.2f, 24 + i % 2 * 2);
            site.Put(Target, -18 + i * 7.2f, -24 - i % 2 * 2, 180);
            site.Keep(-18 + i * 7.2f, 24, 4);
            site.Keep(-18 + i * 7.2f, -24, 4);
        }
        yield return 0.7f;
        Plant(site);
        yield return 1;
    }

    /// <summary>Places the lessons, which bring the enemies that they need.</summary>
    protected override void PlaceUnits() => Lessons.Place();

    /// <param name="site">The place where the map is built.</param>
    /// <param name="side">
    /// 1 for the western camp, -1 for the eastern one. Each is the other one turned by 180 degrees about the vertical axis
    /// through the middle of the map.
    /// </param>
    private static void BuildCamp(Site site, int side)
    {
        var turn = side > 0 ? 0 : 180;
        site.Put(Tent, -46 * side, -9 * side, turn + 90);
        site.Put(Tent, -46 * side, -3 * side, turn + 90);
        site.Put(Tent, -46 * side, 3 * side, turn + 90);
        site.Put(Tower, -46 * side, 11 * side, turn);
        site.Put(VillageThings.Cask, -43 * side, 7 * side);
        site.Put(VillageThings.Cask, -43.6f * side, 8 * side);
        site.Put(VillageThings.Logs, -42 * side, -13 * side, turn + 40);
    }

    private void Plant(Site site)
    {
        Rim.Place(site, Bounds, 2.4f, [], (at, turn) =>
            site.Put(BayPlants.Hedge, at.X, at.Y, turn, site.Chance.Between(0.85f, 1.2f)));
        site.Scatter(420, 1.8f, () => new(site.Chance.Between(-71, 71), site.Chance.Between(-71, 71)), (at, turn, scale) =>
        {
            // The middle of the field has no trees, since they would hide the crate and the enemy that the lessons place there.
            if (MathF.Abs(at.X) > 57 || MathF.Abs(at.Y) > 42 || (MathF.Abs(at.Y) > 28 && site.Chance.Fraction() < 0.3f))
                site.Put(at.Y > 35 ? BayPlants.Fir : BayPlants.Oak, at.X, at.Y, turn, scale);
        });
        new Carpet(site, new Rect(-71, -71, 142, 142))
            .StrewPatches(BayPlants.Poppies, 10, 14, 2.4f).StrewPatches(BayPlants.Daisies, 12, 14, 2.4f)
            .Strew(BayPlants.Grass, 2000).Strew(BayPlants.Bushes, 110, null, 0.6f)
            .Place();
    }

    private static Color ColourAt(Vector3 at, Vector3 normal)
    {
        var waves = 0.5f + 0.5f * MathF.Sin(at.X * 0.23f + MathF.Sin(at.Z * 0.19f) * 1.7f);
        return PaintedTrack.ColourAt(at) ?? Color.Lerp(Color.FromRgb(0x7EB04F), Color.FromRgb(0xA4C162), waves);
    }
}
