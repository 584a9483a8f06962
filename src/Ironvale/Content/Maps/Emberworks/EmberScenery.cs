/*
 * Fills the land of EmberLand with objects, all through the one Site that Emberworks passes in.
 * The site carries state from call to call: the places reserved with Keep, and the random source
 * Chance, so the order of the Build methods, Close and Plant affects the result. Plant belongs at
 * the end, when the other methods have reserved their places. Parts that are only for show depend
 * on Window.IsOpen, while colliders are made in either case. The static list Things stands apart
 * from this and needs no site.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>Places the houses, machines, plants and other things of Emberworks.</summary>
internal sealed class EmberScenery(Site site)
{
    /// <summary>
    /// Reaches 10 m beyond the map's bounds of -60 to 60 on each side, so that cobbles and leaves
    /// don't stop at the edge of the battlefield.
    /// </summary>
    private static readonly Rect Everywhere = new(-70, -70, 140, 140);

    /// <summary>
    /// Five puffs a second that live for at most 4.5 seconds make about 23 at a time, which stays
    /// below the capacity of 30. Raise the capacity along with the rate or the lifetime.
    /// </summary>
    private static readonly ParticleSettings Soot = ParticleKinds.Smoke with
    {
        PerSecond = 5, Size = new(0.9f, 1.5f), Speed = new(1.3f, 2), Lifetime = new(3, 4.5f), Capacity = 30,
        ColourOverLife = new((0, Color.FromRgb(0xB0603C)), (0.2f, Color.FromRgb(0x6A5468)), (1, Color.FromRgb(0x4A4666))),
    };

    /// <summary>
    /// The pick-ups lie in corners, away from bridges and streets. In some levels they cost a star, and nobody should take one by
    /// accident.
    /// </summary>
    public static IEnumerable<(Template What, Vector3 At, float Heading)> Things { get; } =
    [
        .. On(
            PickupTemplates.Ammunition, (14, 43, 0), (52, 47, 0), (-36, -53, 0), (15, -38, 0),
            (53.5f, -7.5f, 0), (-52, -40, 0), (-21, 43.5f, 0)),
        .. On(PickupTemplates.Shield, (-54, -9, 0), (0.5f, -15, 0), (-19.5f, -55.5f, 0), (34.5f, 49.5f, 0), (45, -57, 0)),
        .. On(
            Cover.Sandbags, (-22, -12.4f, 0), (28.3f, -8, 10), (-56, -6, 60), (38.9f, -6.2f, 0), (-20, -22, 30), (4, -20.3f, 0),
            (36, -15.4f, 6), (-44, -28, 60), (-2, 33, 0), (30, 38, 40)),
        .. On(Cover.Crates, (-34, -12, 10), (13.4f, -8.9f, 40), (-30, 36, 0), (52.1f, 18.9f, 20), (-4, -52, 15)),
        .. On(Cover.BrickWall, (-24, -36, 90), (40, -30, 0), (-54, 32, 90), (10, 50, 90)),
        .. On(
            Explosives.Barrel, (-6, -27, 0), (-5, -27.8f, 0), (35.5f, -36.6f, 0), (36.4f, -37, 0), (-51, -12.4f, 0)),
        .. On(Explosives.FireDrum, (-26, 14, 0), (32, 13, 0)),
        (SlagTrain.Template, Vector3.Zero, 0),
    ];

    public void BuildCanal()
    {
        // The second coordinate of a crossing is z, so the bridges run from south to north. With a
        // half gap of 4.6 the deck is 4.6 * 2 - 1.6 = 7.6 wide, which leaves 0.8 of the gap on
        // either side.
        foreach (var (at, half) in EmberLand.Crossings)
        {
            var deck = EmberLand.Ground + 0.06f;
            new Bridge(half * 2 - 1.6f, 0x7C7C96, 0x4A4A62).Place(
                site, new(at.X, deck, at.Y - 8.4f), new(at.X, deck, at.Y + 8.4f));
        }
        new Quay(EmberLand.Canal, EmberLand.Ground, EmberLand.WaterLevel - 0.6f)
            .Place(site, 0x8A86A0, 0x5E5A76, EmberLand.Crossings);
        // Vehicles can't climb out of the canal, so everything that falls in is removed. The zone ends before the railway, because
        // the train's colliders reach below the ground.
        var depth = new SceneObject("Depth") { Layer = GameLayers.IgnoreRaycast, Position = new Vector3(0, -3, 5) };
        // Centred at y = -3 and 3 high, the zone spans -4.5 to -1.5. That is below the water at
        // -0.9 and far below the decks at 0.66, so crossing a bridge doesn't touch it. Along z it
        // spans -7 to 17.
        depth.Add(new BoxCollider { Size = new Vector3(144, 3, 24), IsTrigger = true });
        depth.Add<removeOnTrigger>();
        // The barges and reflections below have no colliders, so nothing in the battle depends on
        // them.
        if (!Window.IsOpen)
            return;
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(-30, -0.5f, 85), (2, 2.6f, 80), (35, 4.4f, 96)])
            Float(x, z, turn);
        // Reflected light on the water.
        var dashes = new MeshBuilder().Vary(0.08f).Plain(0x9A5A50);
        // A source of its own rather than site.Chance: this part runs only with a window, and
        // numbers drawn from the shared source here would change everything placed at random
        // later.
        var chance = new RandomSource(5);
        for (var x = -66f; x < 66; x += 8.5f)
        {
            // The canal goes from x = -84 to 84, so this turns x into a fraction of the way, such
            // as 0.5 for x = 0. The point found may have a slightly different x, so the dashes use
            // at.X.
            var (at, _) = EmberLand.Canal.Along((x + 84) / 168);
            // The dashes shrink from 1.5 long at 2.4 north of the canal's middle to 0.5 long at
            // 0.3 north of it. They lie 0.02 above the water so that the two surfaces don't
            // coincide.
            for (var i = 0; i < 6; i++)
                dashes.Box(
                    new(at.X + chance.Between(-0.3f, 0.3f), EmberLand.WaterLevel + 0.02f, at.Z + 2.4f - i * 0.42f),
                    new(1.5f - i * 0.2f, 0.01f, 0.13f), 0);
        }
        new SceneObject("Reflections").Add(new MeshRenderer
        {
            Mesh = dashes.Build("light on water"),
            Material = Lit.Material,
            CastsShadow = false,
        });
    }

    /// <summary>
    /// Doors are on the side of positive z, so rows south of the market street have a turn of 0 and
    /// those north of it 180; both then face the street.
    /// </summary>
    public void BuildTown()
    {
        // Five rows of houses along the market street, and two farther north.
        PutRow(-40, 12.5f, 0, 4);
        PutRow(-7, 12.6f, 0, 4);
        PutRow(26, 15, 0, 3);
        PutRow(-38, 30.5f, 180, 5);
        PutRow(30, 34, 180, 4);
        PutRow(-36, 50, 180, 4);
        PutRow(28, 54.8f, 180, 4);
        site.Put(CanalHouses.Hall, -2, 47, 180);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-9, 36), (-4, 36.5f), (3, 36.5f), (8, 37), (-56, 16), (-56, 40), (54, 34),
        ])
            site.Put(StreetThings.Tree, x, z);
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-6.5f, 34.5f, 180), (0, 34.5f, 180), (6, 34.8f, 180), (-20, 27, 0),
        ])
            site.Put(StreetThings.Bench, x, z, turn);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-36, 17.6f), (-20, 17.4f), (-3, 17), (12, 17.6f), (30, 20.4f), (42, 21), (-34, 26.4f), (-14, 26), (10, 27), (34, 30),
            (-40, 44), (18, 44), (-6, 41), (4, 41),
        ])
            Light(x, z);
    }

    /// <summary>
    /// Lamps and smoke are given in the space of the furnace or chimney that Put returns, so they
    /// follow its turn. The heaps of coal draw their turns from site.Chance, so one heap more or
    /// less also changes what Close and Plant place.
    /// </summary>
    public void BuildWorks()
    {
        var furnace = site.Put(SteelWorks.Furnace, 17, -30, 205, 1.2f);
        Lit.AddLamp(furnace, new(0, 3, 10), 20, 5, Color.FromRgb(0xFF7A2A));
        Lit.AddLamp(furnace, new(0, 13, 0), 18, 1.6f, Color.FromRgb(0xFF8A3A));
        Smoke(furnace, new(0, 11.5f, 0));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(28, -41), (33, -38), (4.5f, -41)])
            Smoke(site.Put(SteelWorks.Chimney, x, z, 20), new(0, 11, 0));
        site.Put(SteelWorks.Hall, -32, -34, 8);
        site.Put(SteelWorks.Hall, 33, -25, 6);
        site.Put(SteelWorks.Hall, -28, -55, 0);
        site.Put(SteelWorks.Hall, 22, -57.5f, 0);
        // Those heaps of coal that are at the edge of the map close gaps in which a vehicle could get stuck.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-21.5f, -32), (42, -4), (0.5f, -38.7f), (-57, -28), (57, -17)])
            site.Put(SteelWorks.Coal, x, z, site.Chance.Between(0, 360));
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (3, -29.5f, 70), (53, -40, 10), (-22, -24, 100), (-57.5f, -48, 0),
        ])
            site.Put(SteelWorks.Pipes, x, z, turn);
        // The first ingots close the gap between the furnace and a hall.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(26, -27.2f, 15), (4, -22, 10), (38, -46, 40)])
            site.Put(SteelWorks.Ingots, x, z, turn);
        BuildCrane();
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)
        [
            (-36, -8), (-20, -8.4f), (6, -8), (30, -4), (-30, -44), (0, -46), (50, -24), (-50, -22),
        ])
            Light(x, z);
    }

    public void BuildRailway()
    {
        // Counts 2 m for each point of the way, so a step of 4 moves on by two points. A way of 84
        // points would have a length of 168 and get 42 pieces of track.
        var length = EmberLand.Railway.Points.Count * 2f;
        for (var along = 0f; along < length; along += 4)
        {
            var (at, heading) = EmberLand.Railway.Along(along / length);
            // The way runs on to x = -84 and 84, beyond the outskirts, which end at 72.
            if (MathF.Abs(at.X) < 71)
                site.Adorn(CopperGulch.MineWorks.Track, at.X, at.Z, heading);
        }
        // Reserves the track before Plant scatters casks and trees.
        site.Keep(EmberLand.Railway, 1.6f);
        // One pair for each of the three streets that cross the railway, near x = -46, -12 and 48,
        // with one signal south and one north of the track.
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)
        [
            (-50.5f, -19.5f, 180), (-41.5f, -11, 0), (-16.5f, -19.6f, 180), (-7.5f, -12, 0), (43, -15.8f, 180), (52, -7, 0),
        ])
        {
            var signal = site.Put(StreetThings.Signal, x, z, turn);
            if (Window.IsOpen)
                CrossingLamps.AddTo(signal);
        }
    }

    public void Plant()
    {
        var chance = site.Chance;
        // The streets must be reserved before the first Scatter, or casks and trees could stand on
        // them.
        foreach (var way in EmberLand.Roads)
            site.Keep(way, 0.4f);
        // This gives x and z, so at.Y in the lambdas that put things is z. In the conditions, at
        // is a Vector3 whose Y is the height.
        Vector2 Anywhere() => new(chance.Between(-57, 57), chance.Between(-57, 57));
        // The town and works lie near 0.6 and the water at -0.9, so 0.3 rules out the canal and
        // its slopes.
        static bool IsDry(Vector3 at) => at.Y > 0.3f;
        site.Scatter(46, 1.4f, Anywhere, (at, turn, scale) => site.Put(StreetThings.Cask, at.X, at.Y, turn), IsDry);
        site.Scatter(
            26, 2.2f, Anywhere, (at, turn, scale) => site.Put(StreetThings.Tree, at.X, at.Y, turn, scale),
            static at => at.Y > 0.3f && at.Z > 12);
        new Carpet(site, Everywhere)
            .Strew(StreetThings.Cobbles, 900, IsDry)
            .Strew(StreetThings.Leaves, 500, IsDry)
            .Place();
    }

    /// <summary>
    /// Closes the edge of the battlefield with houses in the north, and with pipes and heaps of coal in the south.
    /// </summary>
    public void Close(Rect area) => Rim.Place(site, area, 5.4f, [.. EmberLand.Roads, EmberLand.Railway], (at, turn) =>
    {
        // The canal leaves the map in the west and east. Nothing is put there, where the land is
        // below zero.
        if (site.Land.HeightAt(at.X, at.Y) < 0)
            return;
        // A house is placed by its centre, so it moves 2.4 back from the edge, against the
        // direction of its door. A turn of 180 gives a step of 2.4 to the north, and a house 7.5
        // deep then reaches only 1.35 into the field instead of 3.75.
        var back = Vector3.Transform(new Vector3(0, 0, -2.4f), Rotations.FromEuler(0, turn, 0));
        if (at.Y > 8)
            site.Put(site.Chance.Pick(CanalHouses.All), at.X + back.X, at.Y + back.Z, turn);
        else
            site.Put(site.Chance.Fraction() < 0.5f ? SteelWorks.Pipes : SteelWorks.Coal, at.X, at.Y, turn, 1.25f);
    }, EmberLand.Railway);

    private static IEnumerable<(Template, Vector3, float)> On(Template what, params (float X, float Z, float Heading)[] places) =>
        places.Select(place =>
        {
            // Dry land is above zero, so a negative height means the canal. A thing there gets the
            // height of the bridge decks, 0.66, instead of the canal's floor.
            var at = EmberLand.Land.On(place.X, place.Z);
            return (what, at.Y < 0 ? at with { Y = EmberLand.Ground + 0.06f } : at, place.Heading);
        });

    private void Light(float x, float z) => Lit.AddLamp(site.Put(StreetThings.Lamp, x, z), new(0, 3.1f, 0), 13, 2.6f);

    private static void Smoke(SceneObject chimney, Vector3 at)
    {
        // The turn points the system's forward axis upwards, so the soot rises.
        if (Window.IsOpen)
            new SceneObject("Smoke", chimney) { LocalPosition = at, LocalRotation = Rotations.Look(Vector3.UnitY) }
                .Add(new ParticleSystem { Settings = Soot });
    }

    /// <summary>Places a row of adjoining houses from west to east.</summary>
    private void PutRow(float x, float z, float turn, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Here x is the west edge of the next house and moves with each turn of the loop, so
            // the choice depends on both i and x. From x = -40 the first house is 40 % 6 = 4; x
            // becomes -34.95, and the second is (1 + 34) % 6 = 5.
            var house = CanalHouses.All[(i + (int)MathF.Abs(x)) % CanalHouses.All.Length];
            // Neighbouring houses have different heights.
            var scale = i % 2 == 0 ? 1 : 1.08f;
            // Put takes the centre, hence half the scaled width. The first house of that row, 5
            // wide, is centred at -37.5.
            site.Put(house, x + house.Size.X / 2 * scale, z, turn, scale);
            x += house.Size.X * scale + 0.05f;
        }
    }

    private void BuildCrane()
    {
        var crane = new SceneObject("Crane");
        crane.SetPose(EmberLand.Land.On(5, -8) with { Y = EmberLand.Ground }, Rotations.FromEuler(0, 4, 0));
        // The southern foot stands between the canal and the railway, with room for the train.
        crane.Position += new Vector3(0, 0, 5.2f);
        if (Window.IsOpen)
            crane.Add(new MeshRenderer { Mesh = SteelWorks.Crane, Material = Tall.For(SteelWorks.Crane) });
        // The crane isn't placed through site.Put, so its feet get their colliders and reserved
        // places here. Only the feet are solid, and vehicles can pass between them.
        foreach (var end in (float[])[-SteelWorks.CraneReach, SteelWorks.CraneReach])
        {
            var foot = new SceneObject("Foot", crane) { Layer = GameLayers.Environment, LocalPosition = new Vector3(0, 0, end) };
            foot.Add(new BoxCollider { Centre = new Vector3(0, SteelWorks.CraneFoot.Y / 2, 0), Size = SteelWorks.CraneFoot });
            // Uses the foot's position in the world, so the crane must have its final pose by now.
            site.Keep(foot.Position.X, foot.Position.Z, 3);
        }
    }

    private static void Float(float x, float z, float turn)
    {
        // The mesh's origin lies at the water's surface.
        var barge = new SceneObject("Barge");
        barge.SetPose(new Vector3(x, EmberLand.WaterLevel, z), Rotations.FromEuler(0, turn, 0));
        barge.Add(new MeshRenderer { Mesh = SteelWorks.Barge });
    }
}
