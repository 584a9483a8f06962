/*
 * Fills the land of Copper Gulch with objects through one shared Site. CopperGulch.BuildScenery
 * calls BuildTown and BuildMine for what has a fixed place, then Close for the rim of rocks, Plant
 * for what is scattered, and Enliven for moving decoration. Close and Plant draw from site.Chance,
 * as the graveyard does, so an added or removed draw changes what is placed after it. The static
 * Things are separate from this and need no Site.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>Places the houses, machines, plants and other things of Copper Gulch.</summary>
internal sealed class GulchScenery(Site site)
{
    /// <summary>
    /// Reaches 10 beyond the map's bounds on each side, so the ground cover doesn't stop at the
    /// edge of the battlefield, but stays within the land, which ends at 72.
    /// </summary>
    private static readonly Rect Everywhere = new(-70, -70, 140, 140);

    /// <summary>
    /// The list is made once, with heights taken from GulchLand.Land, so an entry needs only X, Z
    /// and a heading.
    /// </summary>
    public static IEnumerable<(Template What, Vector3 At, float Heading)> Things { get; } =
    [
        .. On(
            PickupTemplates.Ammunition, (-38.5f, 24, 0), (-40, -36, 0), (-19, -26, 0), (4, 28, 0), (42, 17, 0), (28, -44.5f, 0),
            (16, -55, 0), (54, 46, 0)),
        .. On(PickupTemplates.Shield, (-15, -3, 0), (37, 36, 0), (-55, 46.5f, 0), (39, -38, 0), (-4, -48, 0)),
        .. On(
            Cover.Sandbags, (-31, -6, 120), (7.6f, 7.1f, 70), (6, -10, 110), (32, -14, 10), (12, 40, 150), (46, -14, 0)),
        .. On(
            Cover.Crates, (-43.6f, 33.9f, 10), (-45, -12, 30), (14.7f, 19.9f, 15), (31.4f, 30.1f, 0), (46, -4, 20),
            (-22, 38.4f, 5)),
        .. On(Cover.BrickWall, (-56, -15.4f, 0), (-38, -45, 90), (9, -33, 30), (4, -40, 80), (52, -30, 0), (-10, 56, 90)),
        .. On(
            Explosives.Barrel, (-29, 21.6f, 0), (-28.9f, 22.8f, 0), (39.5f, -26.2f, 0), (40.5f, -26.1f, 0), (33.1f, 31.5f, 0),
            (10, -24, 0), (9, -23, 0), (-43.6f, 5.4f, 0)),
    ];

    public void BuildTown()
    {
        // The High Street runs north, so its houses face east and west.
        ChimneySmoke.AddTo(site.Put(TownHouses.Saloon, -49.5f, 10, 90), new(2.5f, 6, -1.8f));
        // Put takes X, Z and a heading. It returns the object it has made, to which smoke or
        // turning parts can then be added at an offset.
        site.Put(TownHouses.Store, -49, 1, 90);
        site.Put(TownHouses.Bank, -49, 20, 90);
        ChimneySmoke.AddTo(site.Put(TownHouses.Hotel, -32, 17, -90), new(2.2f, 6.6f, -1.8f));
        site.Put(TownHouses.Office, -33, 23.8f, -90);
        site.Put(TownHouses.Church, -49, 38, 140);
        site.Put(TownHouses.Store, -50, -24, 90);
        site.Put(TownHouses.Office, -33, -17, -70);
        site.Put(MineWorks.WaterTower, -23, 41.6f);
        Turning.Add(site.Put(MineWorks.Pump, -52, -40, 20), new(0, 6.1f, 0.7f), MineWorks.Sails, 70);
        site.Put(StreetThings.CoveredWagon, -36, 37, 20);
        site.Put(StreetThings.CoveredWagon, -35.5f, -36, 20);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-44.2f, 12, 90), (-44.2f, 19, 90), (-36.6f, 14, 90), (-37, 25, 90), (-44, -22, 90),
        ])
            site.Put(StreetThings.HitchingRail, x, z, turn);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-44.5f, 8), (-45.2f, 7.2f), (-44.4f, 23.5f), (-37, 20.5f), (-45, -1.5f), (-36.8f, -20), (-37.6f, -20.8f),
            (-28.5f, 27),
        ])
            site.Put(StreetThings.Cask, x, z);
        // The graveyard beside the church.
        for (var i = 0; i < 8; i++)
            site.Put(StreetThings.Cross, -57 + i % 4 * 1.9f, 50 - i / 4 * 2.2f, 180 + site.Chance.Between(-10, 10));
        // The share runs along the road from 0 to 1. The last pole that fits is at 0.955.
        for (var share = 0.02f; share < 1; share += 0.085f)
        {
            var (at, heading) = GulchLand.MainRoad.Along(share);
            // Leaves out the poles at both ends of the road and on the bridge, which spans x from
            // -26.5 to -3.
            if (at.X is < -56 or > 57 or (> -28 and < -1))
                continue;
            // Turning the offset by the road's heading keeps the poles on the same side, 4.4 from
            // the middle, also in bends.
            var aside = Vector3.Transform(new Vector3(4.4f, 0, 0), Rotations.FromEuler(0, heading, 0));
            site.Put(StreetThings.Pole, at.X + aside.X, at.Z + aside.Z, heading);
        }
    }

    public void BuildMine()
    {
        Turning.Add(site.Put(MineWorks.Headframe, 35.5f, 22.5f, 110), new(0, 8.8f, 0), MineWorks.Wheel, 25);
        site.Put(MineWorks.Shed, 42.3f, 33, 205);
        site.Put(MineWorks.Cart, 54, -40, 80);
        site.Put(MineWorks.Excavator, 34, -36.5f, 120);
        site.Put(MineWorks.OreHeap, 42.5f, -44);
        var bones = site.Put(StreetThings.Bones, 24.4f, -30, 205);
        // The bones are part of the battlefield and are placed in any case. Only the vultures
        // depend on a window, as the decoration in Enliven does.
        if (Window.IsOpen)
            Vultures.Sit(bones, new(0, 1.8f, -0.5f), new(0.1f, 1.5f, -1.9f), new(0, 1.4f, 3.4f));
        site.Put(MineWorks.Shed, 17, -16, -100);
        BuildRailway();
    }

    private void BuildRailway()
    {
        // Counts two units of length for each point of the way. Dividing by the same length below
        // turns the distance into a share that stays under 1.
        var length = GulchLand.Railway.Points.Count * 2f;
        for (var along = 0f; along < length; along += 4)
        {
            var (at, heading) = GulchLand.Railway.Along(along / length);
            // The bridge has its own rails.
            if (at.X is < -4 or > 16)
                site.Adorn(MineWorks.Track, at.X, at.Z, heading);
        }
        // The falling shares 0.36, 0.3 and 0.25 put the wagons behind the locomotive, which is the
        // nearest to the mine. All three stand west of the bridge.
        ChimneySmoke.AddTo(PutOnRails(RailwayThings.Locomotive, 0.36f), new(0, 3.9f, 2.2f));
        PutOnRails(RailwayThings.Wagon, 0.3f);
        PutOnRails(RailwayThings.Wagon, 0.25f);
        site.Put(RailwayThings.Portal, 23.4f, 25.4f, -62);
    }

    /// <summary>
    /// Takes only X, Z and the heading from the railway, so the prop lines up with the track.
    /// </summary>
    private SceneObject PutOnRails(Prop prop, float share)
    {
        var (at, heading) = GulchLand.Railway.Along(share);
        return site.Put(prop, at.X, at.Z, heading);
    }

    public void Plant()
    {
        var chance = site.Chance;
        // Stays 2 inside the bounds of 60, because the rim belongs to Close and to the first
        // Scatter below.
        Vector2 Anywhere() => new(chance.Between(-58, 58), chance.Between(-58, 58));
        // Here Y is the height. The limit of 0.2 lies below the town at 0.9 and above the quarry
        // at -1.6 and the gorge at -2.3, so it keeps plants and rocks out of both.
        static bool IsHigh(Vector3 at) => at.Y > 0.2f;
        // The ways have to be kept free before the first Scatter. Roads doesn't contain the
        // railway, which therefore gets a call of its own.
        foreach (var way in GulchLand.Roads)
            site.Keep(way, 0.8f);
        site.Keep(GulchLand.Railway, 0.8f);
        // Rocks cover the edge of the land, where no vehicle drives.
        site.Scatter(
            150,
            3.2f,
            () => chance.Fraction() < 0.5f
                ? new(chance.Between(-69, 69), chance.Between(63.5f, 69) * (chance.Fraction() < 0.5f ? 1 : -1))
                : new(chance.Between(63.5f, 69) * (chance.Fraction() < 0.5f ? 1 : -1), chance.Between(-69, 69)),
            (at, turn, scale) => site.Put(
                chance.Fraction() < 0.45f ? DesertThings.Pillar : DesertThings.Boulder, at.X, at.Y, turn,
                scale * chance.Between(0.8f, 1.3f)),
            IsHigh);
        // In these callbacks the place is a point on the map, so at.Y is the Z coordinate that Put
        // expects, and not a height as in IsHigh.
        site.Scatter(60, 6, Anywhere, (at, turn, scale) => site.Put(DesertThings.Boulder, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(8, 7, Anywhere, (at, turn, scale) => site.Put(DesertThings.Pillar, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(80, 1.6f, Anywhere, (at, turn, scale) => site.Put(DesertThings.Saguaro, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(
            60, 1.3f, Anywhere, (at, turn, scale) => site.Put(DesertThings.PricklyPear, at.X, at.Y, turn, scale), IsHigh);
        site.Scatter(26, 1.8f, Anywhere, (at, turn, scale) => site.Put(DesertThings.DeadTree, at.X, at.Y, turn, scale), IsHigh);
        // Pebbles have no IsHigh, so they also lie in the gorge and the quarry. The call of Place
        // at the end belongs to the chain and has to stay last.
        new Carpet(site, Everywhere)
            .Strew(DesertThings.Skulls, 24, IsHigh)
            .Strew(DesertThings.Tufts, 1500, IsHigh)
            .Strew(DesertThings.Pebbles, 900)
            .Strew(DesertThings.Shrubs, 260, IsHigh, 0.6f)
            .StrewPatches(DesertThings.Tufts, 40, 12, 2.5f, IsHigh)
            .Place();
    }

    /// <summary>Closes the edge of the battlefield with rocks.</summary>
    public void Close(Rect area) => Rim.Place(site, area, 3.4f, [.. GulchLand.Roads, GulchLand.Railway], (at, turn) =>
    {
        // The rocks lie in irregular heaps.
        var isTall = site.Chance.Fraction() < 0.12f;
        // The sine changes slowly from place to place, so neighbouring rocks have similar sizes,
        // between 0.55 and 1.35. The factor in Put widens this to about 0.41 to 1.55. As in Plant,
        // at.Y is the Z coordinate.
        var size = 0.95f + 0.4f * MathF.Sin(at.X * 0.5f + at.Y * 0.37f);
        // Moves the rock back by up to 2.2, seen in the direction of turn, so that the rim isn't a
        // straight row.
        var back = Vector3.Transform(new Vector3(0, 0, -site.Chance.Between(0, 2.2f)), Rotations.FromEuler(0, turn, 0));
        site.Put(
            isTall ? DesertThings.Pillar : DesertThings.Boulder, at.X + back.X, at.Y + back.Z,
            turn + site.Chance.Between(-90, 90), size * site.Chance.Between(0.75f, 1.15f));
    });

    /// <summary>Adds moving decoration. It has no effect on a match.</summary>
    public void Enliven()
    {
        // Without a window nobody sees the decoration, so none of it is made, including the ore
        // road.
        if (!Window.IsOpen)
            return;
        foreach (var (from, to) in (ReadOnlySpan<(Vector2, Vector2)>)
        [
            (new(-68, -30), new(60, 8)), (new(-20, -68), new(68, 30)), (new(-68, 30), new(20, 68)),
        ])
        {
            var weed = new SceneObject("Tumbleweed");
            weed.Add(new MeshRenderer { Mesh = StreetThings.Tumbleweed });
            weed.Add(new Tumbling { Land = site.Land, Path = (from, to) });
        }
        // The height of 11 is absolute, and not measured from the ground below.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(33, -30), (-14, 10), (-50, 46)])
            Vultures.Fly(new Vector3(x, 11, z));
        // Z is 67.5, which is outside the bounds of 60 but still on the land, which reaches to 72.
        BringOre(site.Land.On(41, 67.5f), site.Land.On(63, 67.5f));
    }

    /// <summary>Adds an ore cart that comes out of one tunnel and disappears into another, beyond the reach of tanks.</summary>
    private void BringOre(Vector3 from, Vector3 to)
    {
        var ahead = Rotations.Look(to - from);
        Show(RailwayThings.Portal.Looks[0], from, ahead);
        // The second portal is turned the opposite way, so that the two tunnels face each other.
        Show(RailwayThings.Portal.Looks[0], to, Rotations.Look(from - to));
        var length = Vector3.Distance(from, to);
        for (var along = 2f; along < length; along += 4)
        {
            var at = Vector3.Lerp(from, to, along / length);
            // Lerp gives a point on the straight line between the tunnels, so the height is taken
            // from the land again to lay the track on the ground.
            Show(MineWorks.Track, site.Land.On(at.X, at.Z), ahead);
        }
        // Each journey starts and ends inside a tunnel, so the cart's return is invisible.
        var inside = Vector3.Normalize(to - from) * 2;
        // The cart starts 2 before the first portal and ends 3 behind the second, since inside has
        // a length of 2.
        Show(MineWorks.Cart.Looks[0], from - inside, ahead)
            .Add(new SimpleCarScript { startPoint = from - inside, endPoint = to + inside * 1.5f });
    }

    /// <summary>
    /// Makes a bare object with a mesh and doesn't go through the site, unlike the props that are
    /// placed with Put. It uses the exact position it is given, so callers look up the height
    /// themselves.
    /// </summary>
    private static SceneObject Show(Mesh mesh, Vector3 at, Quaternion turned)
    {
        var made = new SceneObject("Ore road") { Layer = GameLayers.Environment };
        made.SetPose(at, turned);
        made.Add(new MeshRenderer { Mesh = mesh });
        return made;
    }

    /// <summary>
    /// The heights are looked up only when the result is enumerated, which the list in Things does
    /// at once.
    /// </summary>
    private static IEnumerable<(Template, Vector3, float)> On(Template what, params (float X, float Z, float Heading)[] places) =>
        places.Select(place => (what, GulchLand.Land.On(place.X, place.Z), place.Heading));
}
