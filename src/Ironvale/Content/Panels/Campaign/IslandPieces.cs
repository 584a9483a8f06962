/*
 * Lists what stands on the campaign's island in one static table, and checks that table against
 * the levels. The helpers turn props into tuples of mesh, place, turn and scale, which the pieces
 * spread into their arrays, so they run once, when the class is initialised. IslandThings then
 * reads the table by index to add the landmarks, their corners and their lights. Nothing here is
 * random: scattered plants get their places and turns from their number, so the island looks the
 * same each time.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The pieces of the campaign's island, one for each level and in the order of the levels. Most landmarks are small copies of
/// things on the real maps.
/// </summary>
internal static class IslandPieces
{
    /// <summary>Half the width and half the depth of the island, whose coast is an ellipse with waves.</summary>
    public static readonly Vector2 Half = new(11, 8.3f);

    /// <summary>
    /// This and the other joined meshes must stay above the table of pieces. Static fields are
    /// initialised from the top down, so below it they would still be null when the table copies
    /// them. The sails are a model of their own, set 6.1 up and 2.35 out from the middle of the
    /// mill.
    /// </summary>
    private static readonly Mesh Mill = Joined(
        Landmarks.Mill, b => b.At(new(0, 6.1f, 2.35f), 0, 1.15f).Add(Landmarks.Sails));

    private static readonly Mesh Pump = Joined(MineWorks.Pump, b => b.At(new(0, 6.1f, 0.7f), 0, 1.2f).Add(MineWorks.Sails));

    /// <summary>
    /// The wheel keeps its own size here, while the sails above are enlarged before the whole
    /// landmark is shrunk.
    /// </summary>
    private static readonly Mesh Headframe = Joined(MineWorks.Headframe, b => b.At(new(0, 8.8f, 0)).Add(MineWorks.Wheel));

    /// <summary>
    /// IslandThings finds a piece by its index here, so moving an entry changes what that index
    /// shows. In each landmark the vector holds x and z, the next number is the turn in degrees,
    /// and the last is a scale that IslandThings multiplies by 1.18. The peaks have scale 1 because
    /// they are modelled at the size of the island, unlike the copies from the maps.
    /// </summary>
    public static readonly IslandPiece[] All =
    [
        new("FIRST_LIGHT", IslandLand.Bay, new(-7.4f, 0.4f),
        [
            (Looks(Landmarks.Lighthouse), new(-1.3f, 0), 180, 0.22f), (Looks(Cottages.White), new(0.7f, 0.7f), 215, 0.23f),
            .. Grove(BayPlants.Firs.Looks, -0.3f, 1.4f, 3), .. Grove(BayPlants.Firs.Looks, 1.5f, -0.4f, 4),
            .. Cover(BayPlants.Bushes, 0.3f), .. Cover(BayPlants.Buttercups, 0.5f),
        ]) { Stars = new(-1, -1.7f) },
        new("HARVEST_ROAD", IslandLand.Bay, new(-5.6f, -4.5f),
        [
            (Mill, new(0.2f, 0.6f), 195, 0.24f), (Looks(Cottages.Barn), new(-1.5f, 0), 35, 0.145f),
            .. Grove(BayPlants.Oak.Looks, 1.4f, 1, 3), .. Field(1.05f, -0.65f), .. Cover(BayPlants.Bushes, 0.3f),
        ]),
        new("FERRYMAN", IslandLand.Bay, new(-1.2f, -5.3f),
        [
            (Looks(Cottages.White), new(-1.05f, 0.5f), 150, 0.17f), (Looks(Cottages.Large), new(0.05f, 1.1f), 90, 0.155f),
            (Looks(Cottages.Yellow), new(1.15f, 0.5f), 215, 0.17f), .. Grove(BayPlants.Maple.Looks, 0.1f, -0.2f, 2),
            .. Grove(BayPlants.Maple.Looks, -1.4f, -0.6f, 2), .. Grove(BayPlants.Maple.Looks, 1.2f, -0.6f, 2),
            .. Cover(BayPlants.Poppies, 0.5f),
        ]),
        new("RUNAWAY_ORE", IslandLand.Gulch, new(3.4f, -5.1f),
        [
            (Headframe, new(-0.9f, 0.3f), 200, 0.19f), (Looks(RailwayThings.Locomotive), new(0.75f, -0.45f), 75, 0.19f),
            (Looks(RailwayThings.Wagon), new(-0.4f, -0.74f), 75, 0.19f), (Looks(MineWorks.OreHeap), new(0.7f, 0.8f), 0, 0.22f),
            .. Cover(DesertThings.Shrubs, 0.22f),
        ]) { Stars = new(-0.1f, -1.8f) },
        new("DRY_WELLS", IslandLand.Gulch, new(7.6f, -3.6f),
        [
            (Pump, new(-0.75f, 0.1f), 205, 0.23f), (Looks(MineWorks.WaterTower), new(1.2f, 0.3f), 0, 0.23f),
            .. Cacti((-1.6f, 0.2f), (0.3f, -0.4f)),
            .. Cover(DesertThings.Shrubs, 0.22f),
        ]) { Stars = new(0.2f, -1.7f) },
        new("DEPOT_NINE", IslandLand.Gulch, new(7.9f, 0.9f),
        [
            (Looks(MineWorks.Shed), new(-0.85f, 0), 125, 0.22f), (Looks(TownHouses.Store), new(1, 0.7f), 200, 0.15f),
            .. Cacti((0.3f, -0.5f), (1.9f, -0.1f)),
        ]) { Stars = new(1, -1.45f) },
        new("THIN_ICE", IslandLand.Frostmere, new(6.3f, 5.2f),
        [
            (Looks(LogHouses.Large), new(0.05f, 0.5f), 125, 0.19f), .. Grove(FrostPlants.Firs.Looks, -1.3f, 0.5f, 4),
            .. Grove(FrostPlants.Firs.Looks, 1.4f, 0.8f, 3), .. Cover(FrostPlants.Drifts, 0.3f),
        ]) { Stars = new(-0.1f, -1.35f) },
        new("RADIO_SILENCE", IslandLand.Frostmere, new(2.7f, 1.2f),
        [
            (Looks(FrostThings.Mast), new(0.95f, 0.75f), 20, 0.24f),
            .. Grove(FrostPlants.Firs.Looks, -1.4f, 0.5f, 3), .. Grove(FrostPlants.Firs.Looks, 1.5f, -0.5f, 2),
            .. Cover(FrostPlants.Drifts, 0.3f),
        ]),
        new("WHITE_WOLF", IslandLand.Frostmere, new(1.3f, 5.9f),
        [
            (Peak(2.3f), new(0.1f, 0.6f), 0, 1), (Peak(1.5f), new(-1.1f, 0.4f), 40, 1), (Peak(1.4f), new(1.2f, 0.3f), 80, 1),
            (Peak(0.7f), new(0.6f, -0.4f), 10, 1), (Peak(0.6f), new(-0.7f, -0.3f), 30, 1),
        ]),
        new("PAYDAY", IslandLand.Emberworks, new(-3.1f, 5.8f),
        [
            .. CanalHouses.All.Take(4)
            .Select(static (house, i) => (Looks(house), new Vector2(-1.2f + i * 0.82f, 0.1f + 0.22f * i), 205f, 0.14f)),
        ]),
        new("NIGHT_TRAIN", IslandLand.Emberworks, new(-7.3f, 5),
        [
            (Looks(SteelWorks.Furnace), new(-0.3f, 0), 200, 0.175f), (Looks(SteelWorks.Chimney), new(1.2f, 0.6f), 0, 0.2f),
            (Looks(SteelWorks.Chimney), new(1.7f, -0.1f), 0, 0.18f),
        ]),
        new("THE_WORKS", IslandLand.Emberworks, new(-2.6f, 0.7f),
        [
            (Looks(SteelWorks.Hall), new(-0.8f, 0.6f), 200, 0.14f), (SteelWorks.Crane, new(0.9f, 0.3f), 30, 0.1f),
            (TrainMeshes.Locomotive, new(-0.4f, -0.7f), 100, 0.2f), (Looks(SteelWorks.Coal), new(0.9f, -0.7f), 0, 0.18f),
        ]),
    ];

    /// <summary>
    /// Ends the program with a message unless each level has a piece, in the order of the levels, and all pieces are inside the
    /// coast. A piece may be without a level, because levels can be switched off.
    /// </summary>
    /// <param name="levels">The ids of the levels that players find in the menus.</param>
    public static void Check(IEnumerable<string> levels)
    {
        // The index after the last piece found, where the search for the next level begins.
        var next = 0;
        foreach (var level in levels)
        {
            // Searching only from there on enforces the order, yet lets pieces without a level be
            // skipped. With FIRST_LIGHT and then FERRYMAN, the index goes from 0 to 1 and then to
            // 3; HARVEST_ROAD after that isn't found. FindIndex returns -1 for a miss, which
            // becomes 0 here, a value that no hit can give. A level listed twice fails in the same
            // way.
            next = Array.FindIndex(All, next, piece => piece.Level == level) + 1;
            if (next == 0)
                throw ContentFile.Fail("Maps/singleplayer.json", level, "the campaign's island has no piece for it, or one in "
                    + $"another place. List a piece for each level in {nameof(IslandPieces)}, in the order of the levels.");
        }
        // Dividing by the half axes turns the ellipse into a circle of radius 1. For NIGHT_TRAIN,
        // (-7.3, 5) becomes about (-0.66, 0.60) with length 0.90, which is inside. Only the middle
        // of a piece is tested, without the waves of the coast.
        if (Array.Find(All, static piece => (piece.Place / Half).Length() > 1) is { } outside)
            throw ContentFile.Fail("Maps/singleplayer.json", outside.Level, "its piece of the campaign's island is outside the "
                + $"coast. Change its place in {nameof(IslandPieces)}, and move the neighbours to make room.");
    }

    /// <summary>
    /// IslandThings compares a landmark's mesh with the first look of each shining prop to find its
    /// glow. With another look from here, those landmarks would lose their lights.
    /// </summary>
    private static Mesh Looks(Prop prop) => prop.Looks[0];

    /// <summary>
    /// Starts a builder with the prop's first look, lets the callback place further parts in the
    /// prop's own coordinates, and builds one mesh, so that the table can treat them as a single
    /// landmark.
    /// </summary>
    private static Mesh Joined(Prop prop, Func<MeshBuilder, MeshBuilder> more) =>
        more(new MeshBuilder().Add(Looks(prop))).Build("landmark");

    /// <summary>
    /// Places plants on a spiral around x and z. The first stands exactly there, and each further
    /// one is up to 0.2 farther out.
    /// </summary>
    private static IEnumerable<(Mesh, Vector2, float, float)> Grove(Mesh[] looks, float x, float z, int count) =>
        Enumerable.Range(0, count).Select(i =>
        {
            // A step of 2.4 radians, about 137 degrees, keeps neighbours in the spiral well apart
            // in direction, so that no rows appear.
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            // The looks repeat when there are more plants than looks, and the scales run through
            // 0.2, 0.22 and 0.24.
            return (
                looks[i % looks.Length], new Vector2(x + sine * 0.2f * i, z + cosine * 0.17f * i), i * 50f,
                0.2f + 0.02f * (i % 3));
        });

    /// <summary>
    /// Each place takes the look with its own index, without wrapping around, so there must not be
    /// more places than looks of the cactus. The first is turned by 160 degrees, the second by 200.
    /// </summary>
    private static IEnumerable<(Mesh, Vector2, float, float)> Cacti(params (float X, float Z)[] places) =>
        places.Select(static (at, i) => (DesertThings.Saguaro.Looks[i], new Vector2(at.X, at.Z), 160f + i * 40, 0.22f));

    /// <summary>Returns small things that are spread all over a piece.</summary>
    private static IEnumerable<(Mesh, Vector2, float, float)> Cover(Mesh[] looks, float scale) =>
        Enumerable.Range(1, 8).Select(i =>
        {
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            // The square root spreads the things evenly over the area instead of crowding them in
            // the middle: the distance grows from 0.62 for the first to about 1.75 for the eighth,
            // and is a fifth shorter along z. Counting from 1 leaves the middle free. Two covers
            // on one piece use the same places.
            return (looks[i % looks.Length], new Vector2(sine, cosine * 0.8f) * 0.62f * MathF.Sqrt(i), i * 50f, scale);
        });

    /// <summary>Returns rows of wheat.</summary>
    private static IEnumerable<(Mesh, Vector2, float, float)> Field(float x, float z) =>
        Enumerable.Range(0, 42).Select(i => (
            VillageThings.Wheat[i % VillageThings.Wheat.Length],
            new Vector2(x + (i % 7 - 3) * 0.21f, z + (i / 7 - 2.5f) * 0.2f), i * 77f, 0.36f));

    /// <summary>
    /// Builds a mountain from a ring of corners on the ground and one summit, with a snow triangle
    /// and a rock face below it on each side.
    /// </summary>
    private static Mesh Peak(float height)
    {
        var b = new MeshBuilder().Vary(0.07f);
        var foot = height * 0.62f;
        const int sides = 7;
        // The summit is a little off the middle, so that the peak looks less regular.
        var top = new Vector3(0.06f, height, 0);
        for (var i = 0; i < sides; i++)
        {
            // Ridges and gullies alternate, and the snow reaches farther down on the ridges.
            var (a, c) = (Corner(i), Corner(i + 1));
            // The snow line lies on the edges from the summit to the corners. For a height of 2.3
            // it ends 0.64 above the ground on a ridge and 1.15 above it in a gully.
            var (snowA, snowC) = (Vector3.Lerp(top, a, Snow(i)), Vector3.Lerp(top, c, Snow(i + 1)));
            // Both faces list their corners in the same direction around the outline; keep that,
            // so that they face the same way.
            b.Plain(0xF6FAFF).Facet(top, snowA, snowC).Plain(0xB9C9EC).Facet(snowA, a, c, snowC);
        }
        return b.Build("peak");

        Vector3 Corner(int i)
        {
            // The remainder makes the corner after the last one equal to the first, which closes
            // the ring. As seven is odd, corners 6 and 0 are both ridges and lie side by side.
            var (sine, cosine) = MathF.SinCos(i % sides * MathF.Tau / sides);
            return new Vector3(sine, 0, cosine) * foot * (i % sides % 2 == 0 ? 1.1f : 0.8f);
        }

        // The remainder matters here too: corner 7 must get the 0.72 of corner 0. By its own odd
        // number it would get 0.5, and the snow would have a gap at the seam.
        static float Snow(int i) => i % sides % 2 == 0 ? 0.72f : 0.5f;
    }
}
