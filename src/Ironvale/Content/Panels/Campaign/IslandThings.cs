using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.CopperGulch;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.LanternBay;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>The landmarks of the island: small copies of those on the real maps.</summary>
internal static class IslandThings
{
    private const float Enlarged = 1.2f;

    private static readonly (Mesh What, Vector2 At, float Turn, float Scale)[][] Things =
    [
        [
            (Looks(Landmarks.Lighthouse), new(-0.7f, 0.3f), 0, 0.24f), (Looks(Cottages.Large), new(1, 0.5f), 200, 0.2f),
            .. Grove(BayPlants.Firs.Looks, 0.4f, -0.9f, 5),
        ],
        [
            (Looks(Landmarks.Mill), new(0.6f, 0.5f), 200, 0.24f), (Looks(Cottages.Barn), new(-1, -0.1f), 30, 0.19f),
            .. Grove(BayPlants.Firs.Looks, 1.6f, -0.5f, 4), .. Field(1.1f, -0.9f),
        ],
        [
            (Looks(Cottages.Yellow), new(-1, 0.3f), 160, 0.2f), (Looks(Cottages.Blue), new(0.4f, 0.6f), 190, 0.2f),
            (Looks(Cottages.Pink), new(1.4f, -0.2f), 230, 0.2f), .. Grove(BayPlants.Firs.Looks, -0.4f, -0.8f, 4),
        ],
        [
            (Looks(MineWorks.Headframe), new(-0.5f, 0.6f), 200, 0.22f),
            (Looks(RailwayThings.Locomotive), new(0.9f, -0.5f), 80, 0.2f), (Looks(MineWorks.Shed), new(1.1f, 0.7f), 200, 0.2f),
        ],
        [
            (Looks(MineWorks.Pump), new(0.2f, 0.4f), 200, 0.24f), (Looks(MineWorks.WaterTower), new(1.1f, -0.2f), 0, 0.2f),
            .. Grove(DesertThings.Boulder.Looks, -0.8f, -0.4f, 3), .. Grove(DesertThings.Saguaro.Looks, 1.5f, 0.7f, 3),
        ],
        [
            (Looks(TownHouses.Store), new(-0.7f, 0.2f), 200, 0.2f), (Looks(TownHouses.Hotel), new(0.8f, 0.5f), 190, 0.18f),
            (Looks(MineWorks.OreHeap), new(0.6f, -0.7f), 0, 0.2f),
        ],
        [
            (Looks(LogHouses.Large), new(0.3f, 0.3f), 160, 0.2f), .. Grove(FrostPlants.Firs.Looks, -1.1f, -0.1f, 4),
            .. Grove(FrostPlants.Firs.Looks, 1.4f, 0.4f, 3),
        ],
        [
            (Looks(FrostThings.Mast), new(0.9f, 0.6f), 20, 0.2f), (Looks(LogHouses.Hut), new(-0.6f, 0.5f), 170, 0.2f),
            .. Grove(FrostPlants.Firs.Looks, 1.2f, -0.7f, 3),
        ],
        [(Peak(1.9f), new(0, 0.4f), 0, 1), (Peak(1.2f), new(-1.2f, 0), 40, 1), (Peak(1.1f), new(1.2f, 0.1f), 80, 1)],
        [
            .. CanalHouses.All.Take(4)
            .Select(static (house, i) => (Looks(house), new Vector2(-1.2f + i * 0.86f, 0.4f), 180f, 0.15f)),
        ],
        [
            (Looks(SteelWorks.Furnace), new(-0.2f, 0.2f), 200, 0.19f), (Looks(SteelWorks.Chimney), new(1.2f, 0.5f), 0, 0.2f),
            (Looks(SteelWorks.Chimney), new(1.6f, 0), 0, 0.18f),
        ],
        [
            (Looks(SteelWorks.Hall), new(-0.6f, 0.4f), 0, 0.17f), (SteelWorks.Crane, new(0.9f, 0), 60, 0.12f),
            (Looks(SteelWorks.Coal), new(-0.6f, -0.9f), 0, 0.18f),
        ],
    ];

    /// <param name="b">The builder of the piece.</param>
    /// <param name="piece">The index of the piece.</param>
    /// <param name="middle">The middle of the piece's ground.</param>
    /// <param name="muted">How far the landmarks' colours change to the builder's colour, from 0 to 1.</param>
    public static void Put(MeshBuilder b, int piece, Vector3 middle, float muted)
    {
        foreach (var (what, at, turn, scale) in Things[piece])
            b.At(middle + new Vector3(at.X, 0, at.Y), turn, scale * Enlarged).Add(what, muted);
        b.Home();
    }

    private static Mesh Looks(Prop prop) => prop.Looks[0];

    private static IEnumerable<(Mesh, Vector2, float, float)> Grove(Mesh[] looks, float x, float z, int count) =>
        Enumerable.Range(0, count).Select(i =>
        {
            var (sine, cosine) = MathF.SinCos(i * 2.4f);
            return (
                looks[i % looks.Length], new Vector2(x + sine * 0.16f * i, z + cosine * 0.14f * i), i * 50f,
                0.2f + 0.02f * (i % 3));
        });

    /// <summary>Rows of wheat.</summary>
    private static IEnumerable<(Mesh, Vector2, float, float)> Field(float x, float z) =>
        Enumerable.Range(0, 30).Select(i => (
            VillageThings.Wheat[i % VillageThings.Wheat.Length],
            new Vector2(x + (i % 6 - 2.5f) * 0.24f, z + (i / 6 - 2) * 0.22f), i * 77f, 0.3f));

    private static Mesh Peak(float height) => new MeshBuilder().Vary(0.05f)
        .Plain(0x8E9CB8).Cylinder(default, new(0, height * 0.6f, 0), height * 0.75f, height * 0.32f, 7)
        .Plain(0xF4F8FD).Cylinder(new(0, height * 0.55f, 0), new(0.05f, height, 0), height * 0.36f, 0.02f, 7)
        .Build("peak");
}
