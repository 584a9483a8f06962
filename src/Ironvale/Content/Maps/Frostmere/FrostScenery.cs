/*
 * Fills Frostmere in two ways. Things lists pickups, cover, explosives and thin ice as templates
 * with a position and heading, while the Build methods, Close and Plant put props straight onto
 * the Site. Houses and landmarks have their coordinates written in the code; trees, boulders and
 * ground cover are scattered with the help of site.Chance, so the order of those calls affects
 * where they land. Enliven needs no Site and adds snowfall and circling birds.
 */
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>Places the houses, trees and other things of Frostmere.</summary>
internal sealed class FrostScenery(Site site)
{
    /// <summary>
    /// Reaches 10 beyond the map's bounds on each side, so that the ground cover runs on under the
    /// trees outside the battlefield.
    /// </summary>
    private static readonly Rect Everywhere = new(-70, -70, 140, 140);

    /// <summary>
    /// Filled once, when the type is initialised. Each thin sheet of ice adds one ThinIce at its
    /// middle, the same place at which IceSheet puts its object.
    /// </summary>
    public static IEnumerable<(Template What, Vector3 At, float Heading)> Things { get; } =
    [
        .. On(
            PickupTemplates.Ammunition, (-24, -3, 0), (-12.5f, 26.5f, 0), (38.5f, 36, 0), (-34, -31.5f, 0), (10, 44, 0), (44, -30, 0),
            (-46.5f, 28.5f, 0), (12, -34, 0)),
        .. On(PickupTemplates.Shield, (3, -6, 0), (50, 9, 0), (-36, 44, 0), (24, -28, 0), (34, 48, 0)),
        .. On(
            Cover.SnowWall, (-30, -2, 70), (-27, 20, 120), (-8, 29, 10), (14, 30, 160), (36, -2, 60), (40, -18, 100),
            (20, -41, 20),
            (-12, -38, 150), (-44, 8, 90), (35.9f, 23.4f, 0)),
        .. On(Cover.Crates, (-40, 26, 10), (30, 42, 25), (-36, -36, 10), (52, -10, 15)),
        .. On(Explosives.Barrel, (-29, 8, 0), (-29.8f, 9, 0), (44, 44.2f, 0), (44.8f, 45.2f, 0)),
        .. On(Explosives.FireDrum, (-48, -38, 0), (24, -46, 0)),
        .. IceField.Sheets.Where(static sheet => sheet.IsThin)
            .Select(static sheet => (ThinIce.Template, new Vector3(sheet.At.X, IceField.Level, sheet.At.Y), 0f)),
    ];

    public void BuildVillage()
    {
        Settle(LogHouses.Large, -44, 0, 95);
        Settle(LogHouses.Cabin, -44, -16, 80);
        Settle(LogHouses.Hut, -44.5f, 13.5f, 110);
        Settle(LogHouses.Cabin, -42.2f, 32, 130);
        Settle(LogHouses.Hut, -26, 47, 170);
        Settle(LogHouses.Large, -4, 47, 190);
        Settle(LogHouses.Cabin, 55, -36, 260);
        Settle(LogHouses.Hut, -30, -52, 20);
        new Bridge(3.4f, 0x9A6C48, 0x6B4630, IsPier: true).Place(site, new(-26.9f, 0.42f, 2.35f), new(-18, 0.42f, 1.5f));
        // The light hangs at 2.4, just below the lantern of FrostThings.Lamp, whose box ends at
        // 2.48. Move both together.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-32, -4, 0), (-31, 14, 20), (-24, 33, 60), (-27, 4.8f, 0), (-9, 40, 90), (22, 33, 120), (41, -4, 180),
            (43, -27, 180), (-21, -36, 20),
        ])
            Lit.AddLamp(site.Put(FrostThings.Lamp, x, z, turn), new(0.62f, 2.4f, 0), 10, 0.9f);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-39.5f, 6, 60), (-40, -9, 100), (-9, 41.5f, 200), (-36, 31, 160), (50, -32, 290),
        ])
            site.Put(FrostThings.Snowman, x, z, turn);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-48, 6.5f, 10), (-49, -21, 40), (-46, 19, 90), (0, 52, 20), (-24, -47, 70), (52, -41, 0),
        ])
            site.Put(FrostThings.Logs, x, z, turn);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-39, -4, 30), (-38, 16, 120), (-20, 43, 60)])
            site.Put(FrostThings.Sled, x, z, turn);
        PutFence(new(-52, -8), new(-40, -8.6f));
        PutFence(new(-52, 8), new(-40.5f, 8.4f));
        PutFence(new(-50, 40), new(-37, 41));
    }

    public void BuildStation()
    {
        Settle(LogHouses.Large, 46, 40, 215);
        site.Put(FrostThings.Mast, 41.8f, 43, 215);
        // These boulders fill corners in which a tank could get stuck.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (30, 26), (27, 28.5f), (32.5f, 22.3f), (-47, -45.5f), (14.5f, 21), (23, -44),
        ])
            site.Put(FrostPlants.Boulder, x, z, 0, 1.4f);
        var post = site.Put(FrostThings.DishPost, 35, 32);
        // The dish is only a mesh, so it is skipped without a window; the post is put in either
        // case.
        if (Window.IsOpen)
        {
            var dish = new SceneObject("Dish", post)
            {
                LocalPosition = new Vector3(0, 3, 0),
                LocalRotation = Rotations.FromEuler(-38, 205, 0),
            };
            dish.Add(new MeshRenderer { Mesh = FrostThings.Dish });
        }
    }

    public void BuildMill()
    {
        Settle(LogHouses.Cabin, -43, -41, 60);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-40, -34, 20), (-37.5f, -35, 22), (-36, -47, 95), (-45, -34, 0),
        ])
            site.Put(FrostThings.Logs, x, z, turn, 1.3f);
    }

    public void BuildLake()
    {
        // The steamer sits 0.1 below the surface of the ice and leans by 3 degrees, so it looks
        // frozen in.
        var steamer = site.Put(FrostThings.Steamer, new Vector3(25, IceField.Level - 0.1f, -12), Rotations.FromEuler(0, 24, 3));
        Lit.AddLamp(steamer, new(0, 3, 1.5f), 9, 0.7f);
        site.Put(LogHouses.FishingHut, new Vector3(-19, IceField.Level, -12.6f), Rotations.FromEuler(0, 140, 0));
        site.Put(LogHouses.FishingHut, new Vector3(6.5f, IceField.Level, 18.3f), Rotations.FromEuler(0, 200, 0));
    }

    public void Plant()
    {
        // PutTree and the position functions draw from this one source, so an added or removed
        // draw shifts what is placed after it.
        var chance = site.Chance;
        foreach (var way in FrostLand.Roads)
            site.Keep(way, 1);
        // Rejects low ground, the lake and a strip of 2 around its outline, so nothing scattered
        // with this test stands on the ice.
        static bool IsDry(Vector3 at) => at.Y > 0.25f && LandShape.OutsideOf(FrostLand.Lake, new Vector2(at.X, at.Z)) > 2;
        void PutTree(Vector2 at, float turn, float scale) =>
            site.Put(chance.Fraction() < 0.3f ? FrostPlants.SmallFir : FrostPlants.Fir, at.X, at.Y, turn, scale);
        // Forms a frame outside the bounds of 60. With even draws, 0.6 * 0.6 = 36% of the points
        // fall on the positive z side, 24% on the negative one and 20% on each x side.
        site.Scatter(
            460,
            1.7f,
            () => chance.Fraction() < 0.6f
                ? new(chance.Between(-70, 70), chance.Between(61, 70) * (chance.Fraction() < 0.6f ? 1 : -1))
                : new(chance.Between(61, 70) * (chance.Fraction() < 0.5f ? 1 : -1), chance.Between(-70, 70)),
            PutTree,
            IsDry);
        for (var group = 0; group < 70; group++)
        {
            var centre = new Vector2(chance.Between(-57, 57), chance.Between(-57, 57));
            site.Scatter(8, 1.6f, () => centre + chance.InDisc() * 5.5f, PutTree, IsDry);
        }
        site.Scatter(
            46, 6, () => new(chance.Between(-58, 58), chance.Between(-58, 58)),
            (at, turn, scale) => site.Put(FrostPlants.Boulder, at.X, at.Y, turn, scale), IsDry);
        new Carpet(site, Everywhere)
            .Strew(FrostPlants.Drifts, 420, IsDry, 0.9f)
            .Strew(FrostPlants.Pebbles, 260, IsDry)
            .StrewPatches(FrostPlants.Tufts, 34, 9, 2.2f, IsDry)
            .Place();
    }

    /// <summary>Closes the edge of the battlefield with woods.</summary>
    public void Close(Rect area) => Rim.Place(site, area, 2.4f, FrostLand.Roads, (at, turn) => site.Put(
        FrostPlants.Firs, at.X + site.Chance.Between(-0.5f, 0.5f), at.Y + site.Chance.Between(-0.5f, 0.5f), turn,
        site.Chance.Between(0.85f, 1.2f)));

    /// <summary>
    /// Snowfall is placed with or without a window, but the crows are only for show. Their radius
    /// comes from x: 8 + 4 = 12 for the first, and 8 + 30 % 6 = 8 for the other two.
    /// </summary>
    public static void Enliven()
    {
        Snowfall.Place();
        if (!Window.IsOpen)
            return;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-4, 2), (30, 20), (-30, 40)])
        {
            var crow = new SceneObject("Crow") { Position = new Vector3(x, 9, z) };
            crow.Add(new MeshRenderer { Mesh = CopperGulch.StreetThings.Vulture });
            crow.Add(new Circling { Radius = 8 + MathF.Abs(x) % 6 });
        }
    }

    /// <summary>Places an inhabited house, with smoke from its chimney and a lamp at its door.</summary>
    private void Settle(Prop house, float x, float z, float turn)
    {
        var made = site.Put(house, x, z, turn);
        // The offsets follow the house's size, so houses of different sizes can share them. The
        // lamp goes 1.2 beyond the side at positive z, which therefore has to be the one with the
        // door.
        ChimneySmoke.AddTo(made, new(-house.Size.X * 0.2f, house.Size.Y + 2.6f, -house.Size.Z * 0.18f));
        Lit.AddLamp(made, new(0.6f, 1.6f, house.Size.Z / 2 + 1.2f), 8, 0.8f);
    }

    /// <summary>
    /// Sets panels 3 long along the line, the first centred 1.5 from its start. A line of 12.01
    /// gets centres at 1.5, 4.5, 7.5 and 10.5. Panels are never cut, so the last can end up to 1.5
    /// before or past the line's end. Equal ends give no panel, and Normalize then never sees a
    /// zero vector.
    /// </summary>
    private void PutFence(Vector2 from, Vector2 to)
    {
        const float length = 3;
        var along = to - from;
        // Atan2 with x first gives the heading from positive z. A panel's rails run along its x
        // axis, hence the extra 90 degrees.
        var turn = MathF.Atan2(along.X, along.Y) * Rotations.ToDegrees + 90;
        for (var done = length / 2; done < along.Length(); done += length)
        {
            var at = from + Vector2.Normalize(along) * done;
            site.Put(FrostThings.Fence, at.X, at.Y, turn);
        }
    }

    /// <summary>
    /// Gives each place its height: the ice's level where it is more than 2 inside the lake's
    /// outline, and the height of the land elsewhere, the shore strip included.
    /// </summary>
    private static IEnumerable<(Template, Vector3, float)> On(Template what, params (float X, float Z, float Heading)[] places) =>
        places.Select(place => (
            what,
            LandShape.OutsideOf(FrostLand.Lake, new Vector2(place.X, place.Z)) < -2
                ? new Vector3(place.X, IceField.Level, place.Z)
                : FrostLand.Land.On(place.X, place.Z),
            place.Heading));
}
