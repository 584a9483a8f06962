/*
 * Furnishes Lantern Bay through one Site: buildings, boats and fences stand at coordinates written
 * in the code, while draws from site.Chance spread the plants. Things is separate, a static list
 * of templates with positions and headings that needs BayLand.Land but no site. Plant registers
 * the roads, the stream and the square with site.Keep before it scatters anything, and Moor does
 * the same for each boat. Ground positions are x and z, so the Y of a Vector2 here is the map's z.
 * Enliven and the visible part of Moor need an open window.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Life;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>Places the houses, boats, plants and other things of Lantern Bay.</summary>
internal sealed class BayScenery(Site site)
{
    private static readonly Rect Everywhere = new(-70, -70, 140, 140);

    /// <summary>
    /// The boats' solid hull has no mesh of its own. Moor hangs the visible boat on it.
    /// </summary>
    private static readonly LooseProp Dinghy = new([], new Vector3(1.4f, 0.7f, 3.6f), 80, Substance.Wood);

    /// <summary>
    /// Each entry gives x, z and heading; On adds the height from BayLand.Land. The list is filled
    /// once, when the type is initialised, so every reader gets the same positions.
    /// </summary>
    public static IEnumerable<(Template What, Vector3 At, float Heading)> Things { get; } =
    [
        .. On(
            PickupTemplates.Ammunition, (-44, 36, 0), (-18, -18, 0), (21, -8, 0), (46, 33.5f, 0), (30.5f, -40, 0), (50, 6, 0),
            (-24, -48, 0), (2, 50, 0)),
        .. On(PickupTemplates.Shield, (32, 44, 0), (-44, 12, 0), (48, -46, 0), (22.5f, 14.5f, 0), (-6, 2, 0)),
        .. On(
            Cover.Sandbags, (-8, 6.9f, 60), (-7, -8, 100), (14, 8, 40), (-1.5f, -27.9f, 30), (26, 36, 60), (42, 7, 100),
            (41, 42.5f, 120)),
        .. On(
            Cover.StoneWall, (20, -27, 90), (28, -28, 90), (16, 50, 20), (-6, 44, 100), (40, -10, 90), (-3.3f, -47, 30)),
        .. On(Landmarks.Well, (4.4f, 1.5f, 0)),
        .. On(Cover.Hay, (26, -36, 20), (31, -45, 70), (23, -46, 130), (46.8f, -8, 30), (34, 38, 10)),
        .. On(Cover.Crates, (-8, 11.5f, 10), (-4.3f, -37.8f, 30), (15.8f, -4.35f, 15)),
        .. On(Explosives.Barrel, (-7, -1, 0), (-7.8f, 0.2f, 0), (1.2f, -27.7f, 0), (40, 32, 0), (41, 31, 0), (50, -30, 0)),
    ];

    public void BuildVillage()
    {
        // The smoke's offset is in the cottage's own axes and must match the chimney in
        // Cottages.House. For Large, the chimney stands at x = -6 * 0.24 = -1.44 and z = -8 * 0.22
        // = -1.76, and its cap is centred at 3.3 + 2.8 * 1.33 = 7.02. A change to the cottage's
        // measurements needs a change here, and the same goes for Blue and White below.
        ChimneySmoke.AddTo(site.Put(Cottages.Large, 14.5f, 13, 215), new(-1.4f, 7, -1.8f));
        site.Put(Cottages.Yellow, 20.5f, -2, 250);
        ChimneySmoke.AddTo(site.Put(Cottages.Blue, 14.5f, -25.5f, -75), new(-1.2f, 6.2f, -1.3f));
        site.Put(Cottages.Pink, 3, 19.5f, 200);
        ChimneySmoke.AddTo(site.Put(Cottages.White, -7, -43, 80), new(-1.3f, 6.4f, -1.5f));
        site.Put(Cottages.Yellow, 11.5f, -39, -80);
        site.Put(Cottages.Blue, -21, 27, 110);
        site.Put(Cottages.Pink, -4, 35, -100);
        site.Put(Cottages.Barn, 45, -28, 20);
        site.Put(Cottages.Large, 20, -56, 10);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-1, 6), (9.5f, 7), (10, -3), (0.5f, -6), (-4, -20), (9.5f, -24), (-9, 25), (-9, 41),
        ])
            site.Put(VillageThings.Lamp, x, z);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-6, -4), (-6.8f, -3.2f), (-5, -36), (16, 8), (17, 7.4f), (48, -22.5f), (-6, 20), (12.2f, -44.3f), (17, -51),
        ])
            site.Put(VillageThings.Cask, x, z);
        // The market stalls.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-1.5f, -3.5f, 40), (8.5f, 9.5f, 205), (11, 1.5f, 270),
        ])
        {
            site.Put(VillageThings.Stall, x, z, turn);
            // The baskets are shifted along the map's axes, whatever the stall's turn: the stall
            // at (11, 1.5) gets them at (12.9, 2.3) and (9.2, 2.4).
            site.Put(VillageThings.Basket, x + 1.9f, z + 0.8f, turn);
            site.Put(VillageThings.Basket, x - 1.8f, z + 0.9f, turn);
        }
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-3, 3, 90), (2, 10.4f, 180), (18.5f, 20, 190), (-12.5f, 21, 300),
        ])
            site.Put(VillageThings.Bench, x, z, turn);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (23, 3.5f, 70), (-1, 25, 20), (15, -44.6f, 90), (-25, 31, 30), (50.5f, -33, 20), (25.5f, -55, 0), (-8, 51, 60),
        ])
            site.Put(VillageThings.Logs, x, z, turn);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-9.5f, -11, 80), (-8.5f, -26.5f, 95), (-11, 2.5f, 60),
        ])
            site.Put(VillageThings.Nets, x, z, turn);
    }

    public void BuildHarbour()
    {
        // Three piers around a basin.
        var pier = new Bridge(5.6f, 0xB9A07A, 0x6F5A45, IsPier: true);
        // The decks lie at 0.62, just above the shore's 0.6, so the step from land to pier is
        // small, and 1.17 above the sea.
        pier.Place(site, new(-6, 0.62f, -6), new(-26.9f, 0.62f, -7.6f));
        pier.Place(site, new(-30, 0.62f, -4.6f), new(-27, 0.62f, -35.8f));
        pier.Place(site, new(-9, 0.62f, -31), new(-24.2f, 0.62f, -32.6f));
        Moor(Landmarks.Boat, -20, -12.5f, 85);
        Moor(Landmarks.OtherBoat, -15, -27.5f, 100);
        Moor(Landmarks.Boat, -24.5f, -26, 10);
        Moor(Landmarks.OtherBoat, -34, -14, -5);
        Moor(Landmarks.Boat, -45, 4, 130);
        // Ships get a full position because their height follows from the sea or the seabed, not
        // from the land at that place. The wreck lies at -1.3 and is tilted by 7 degrees.
        site.Put(Landmarks.Cutter, new Vector3(-34, BayLand.SeaLevel - 0.5f, -27), Rotations.FromEuler(0, -4, 0));
        site.Put(Landmarks.Wreck, new Vector3(-45, -1.3f, -28), Rotations.FromEuler(0, 50, 7));
        var lighthouse = site.Put(Landmarks.Lighthouse, -46.8f, 47.3f);
        // The boulder fills a corner in which a tank could get stuck.
        site.Put(BayPlants.Boulder, -43.4f, 50.1f, 0, 1.3f);
        Turning.Add(lighthouse, new Vector3(0, 9.3f, 0), Landmarks.Lens, 60, Rotations.Look(Vector3.UnitY));
    }

    public void BuildFarms()
    {
        var mill = site.Put(Landmarks.Mill, 39, 32, 210);
        // The sails are a separate mesh, hung 6.1 up and 2.35 in front of the mill's origin, so
        // that they can turn while the mill stands still.
        Turning.Add(mill, new Vector3(0, 6.1f, 2.35f), Landmarks.Sails, 22);
        PutFence(new(19, -51.5f), new(37, -51.5f));
        PutFence(new(19, -28.5f), new(19, -50));
        PutFence(new(57.5f, -35), new(57.5f, -54));
        PutFence(new(39, -34.6f), new(56, -34.6f));
        PutFence(new(39, 1.2f), new(39, -8));
    }

    public void Plant()
    {
        // All random choices below take their numbers from this one source in turn. Adding,
        // removing or reordering a draw therefore changes what the later ones get, and with it the
        // layout of the plants.
        var chance = site.Chance;
        foreach (var way in BayLand.Roads)
            site.Keep(way, 1);
        site.Keep(BayLand.Stream, 1.5f);
        site.Keep(4, 1, 12);
        // Here Y is the height. The limit of 0.3 keeps plants off the sea and the beach, and the
        // field test keeps them out of the crops. Roads and the square are not tested here; they
        // are covered by the Keep calls above.
        bool IsMeadow(Vector3 at) => at.Y > 0.3f && BayLand.FieldAt(at.X, at.Z) == 0;
        // Firs grow beyond a wavy line in the north, the other trees south of it. At (0, 20) the
        // sum is 20, so a fir is put there; at (0, 10) it is 10, which gives a maple in 30% of
        // cases and otherwise an oak. At (16, 10) the sine adds almost 12 and the sum of 18.8
        // gives a fir again. The woods scattered next aim 42% of their tries at the northern edge,
        // 18% at the southern and 40% at the eastern; the west is sea.
        void PutTree(Vector2 at, float turn, float scale) =>
            site.Put(
                at.Y - at.X * 0.2f + 12 * MathF.Sin(at.X * 0.1f) > 18
                    ? BayPlants.Fir
                    : chance.Fraction() < 0.3f ? BayPlants.Maple : BayPlants.Oak,
                at.X, at.Y, turn, scale);
        // Woods along the edges, and groups of trees in between.
        site.Scatter(
            420,
            1.6f,
            () => chance.Fraction() < 0.6f
                ? new(chance.Between(-70, 70), chance.Between(61, 70) * (chance.Fraction() < 0.7f ? 1 : -1))
                : new(chance.Between(61, 70), chance.Between(-70, 70)),
            PutTree,
            IsMeadow);
        for (var group = 0; group < 34; group++)
        {
            // The centre may fall on the sea, a beach or a field. IsMeadow then refuses the spots
            // that don't suit, so a group can end up smaller than 7 or empty.
            var centre = new Vector2(chance.Between(-50, 57), chance.Between(-57, 57));
            site.Scatter(7, 1.8f, () => centre + chance.InDisc() * 5.5f, PutTree, IsMeadow);
        }
        // Boulders are only held to a height above -0.3, so unlike trees they may lie on beaches
        // and in fields.
        site.Scatter(
            50, 6, () => new(chance.Between(-58, 58), chance.Between(-58, 58)),
            (at, turn, scale) => site.Put(BayPlants.Boulder, at.X, at.Y, turn, scale), static at => at.Y > -0.3f);
        var carpet = new Carpet(site, Everywhere);
        foreach (var flowers in (Mesh[][])[BayPlants.Poppies, BayPlants.Daisies, BayPlants.Cornflowers, BayPlants.Buttercups])
            carpet.StrewPatches(flowers, 22, 16, 2.4f, IsMeadow);
        // Reeds need ground between -0.8 and -0.35. With the sea at -0.55, that is from 0.25 under
        // water to 0.2 above it.
        carpet.Strew(BayPlants.Grass, 2200, IsMeadow).Strew(BayPlants.Bushes, 320, IsMeadow, 0.6f)
            .Strew(BayPlants.Reeds, 700, static at => at.Y is > -0.8f and < -0.35f)
            .Place();
        // The rectangle covers the same ground as the matching field in BayLand.FieldAt, and so
        // does the one for the wheat. The test still matters, because FieldAt returns 0 close to
        // the farm road and the stream. If a field moves, its rectangle must move too.
        new Carpet(site, new Rect(40, -14, 17, 14))
            .Strew(BayPlants.Sunflowers, 420, static at => BayLand.FieldAt(at.X, at.Z) > 0, 0)
            .Place();
        new Carpet(site, new Rect(20, -50, 16, 20))
            .Strew(VillageThings.Wheat, 900, static at => BayLand.FieldAt(at.X, at.Z) > 0, 0)
            .Place();
    }

    /// <summary>
    /// Marks the edge of the battlefield with firs and hedges on land, and with buoys on the sea. An invisible fence stops the
    /// tanks.
    /// </summary>
    public void Close(Rect area)
    {
        // Counts places on the sea alone, since the increment runs only in that branch. Places 0,
        // 2, 4 and so on get a buoy.
        var places = 0;
        Rim.Place(site, area, 2.4f, BayLand.Roads, (at, turn) =>
        {
            var isSea = site.Land.HeightAt(at.X, at.Y) < 0;
            // The same slope as in PutTree but without the wave, so the change from hedges to firs
            // on the rim is a straight line.
            var isFirs = at.Y - at.X * 0.2f > 18;
            if (!isSea)
                site.Put(
                    isFirs ? BayPlants.Firs : BayPlants.Hedge, at.X + site.Chance.Between(-0.5f, 0.5f),
                    at.Y + site.Chance.Between(-0.5f, 0.5f), turn, site.Chance.Between(0.85f, 1.2f));
            else if (places++ % 2 == 0)
                site.Put(
                    VillageThings.Buoy,
                    new Vector3(at.X, BayLand.SeaLevel, at.Y),
                    Rotations.FromEuler(site.Chance.Between(-9, 9), turn, 5));
        });
    }

    /// <summary>Adds moving decoration. It has no effect on a match.</summary>
    public static void Enliven()
    {
        if (!Window.IsOpen)
            return;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-20, -10), (-24, -16), (-44, 44), (-40, 10), (-8, -40), (-34, -30),
        ])
        {
            // The remainders vary the gulls without random numbers: the first one, at (-20, -10),
            // flies at 8 + 1 = 9 with a radius of 6 + 2 = 8.
            var gull = new SceneObject("Gull") { Position = new Vector3(x, 8 + MathF.Abs(z) % 3, z) };
            gull.Add(new MeshRenderer { Mesh = Landmarks.Gull });
            gull.Add(new Circling { Radius = 6 + MathF.Abs(x) % 6, Speed = 5.5f });
        }
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-18, -20), (-22, 14), (-40, -40)])
        {
            var ducks = new SceneObject("Ducks") { Position = new Vector3(x, BayLand.SeaLevel, z) };
            ducks.Add(new MeshRenderer { Mesh = VillageThings.Ducks });
            ducks.Add(new Circling
            {
                Radius = 3,
                Speed = 0.5f,
                Rise = 0,
                Lean = 0,
            });
        }
    }

    /// <summary>Places a boat that rolls on the water. Tanks can run over it.</summary>
    private void Moor(Mesh boat, float x, float z, float heading)
    {
        // The hull is placed even without a window, so the boat's obstacle exists wherever the map
        // is built. What follows the check below is only for show.
        var hull = Dinghy.Place(new Vector3(x, BayLand.SeaLevel, z), Rotations.FromEuler(0, heading, 0), look: null);
        site.Keep(x, z, 2);
        if (!Window.IsOpen)
            return;
        var rolling = new SceneObject("Boat", hull);
        rolling.Add(new MeshRenderer { Mesh = boat });
        rolling.Add<SimpleBoatScript>();
    }

    private void PutFence(Vector2 from, Vector2 to)
    {
        var length = Vector2.Distance(from, to);
        var heading = MathF.Atan2(to.X - from.X, to.Y - from.Y) * Rotations.ToDegrees;
        // Panels sit 3 apart, the first 1.5 from the start. The fence from (39, 1.2) to (39, -8)
        // is 9.2 long and gets three, at z = -0.3, -3.3 and -6.3. A length of 1.5 or less gives
        // none, which also keeps a length of 0 out of the division.
        for (var along = 1.5f; along < length; along += 3)
        {
            var at = Vector2.Lerp(from, to, along / length);
            site.Put(VillageThings.Fence, at.X, at.Y, heading + 90);
        }
    }

    private static IEnumerable<(Template, Vector3, float)> On(Template what, params (float X, float Z, float Heading)[] places) =>
        places.Select(place => (what, BayLand.Land.On(place.X, place.Z), place.Heading));
}
