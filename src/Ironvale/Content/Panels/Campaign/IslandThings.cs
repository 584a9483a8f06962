using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>Adds the landmarks of <see cref="IslandPieces"/> to the model of the campaign's island.</summary>
internal static class IslandThings
{
    private const float Enlarged = 1.18f;

    private static readonly Prop[] Shining =
        [LogHouses.Large, FrostThings.Mast, .. CanalHouses.All, SteelWorks.Furnace, SteelWorks.Chimney, SteelWorks.Hall];

    /// <param name="b">The builder of the piece.</param>
    /// <param name="piece">The index of the piece.</param>
    /// <param name="middle">The middle of the piece's ground.</param>
    /// <param name="muted">How much of the builder's present colour is mixed into the landmarks' colours, from 0 to 1.</param>
    public static void Put(MeshBuilder b, int piece, Vector3 middle, float muted)
    {
        foreach (var (what, at, turn, scale) in IslandPieces.All[piece].Things)
            b.At(middle + new Vector3(at.X, 0, at.Y), turn, scale * Enlarged).Add(what, muted);
        b.Home();
    }

    /// <summary>Returns the corners of each landmark on a piece.</summary>
    public static IEnumerable<Vector3[]> Corners(int piece, Vector3 middle) => IslandPieces.All[piece].Things.Select(thing =>
        new MeshBuilder().At(middle + new Vector3(thing.At.X, 0, thing.At.Y), thing.Turn, thing.Scale * Enlarged)
            .Add(thing.What).Build("landmark").Positions);

    /// <summary>Builds the parts of a piece's landmarks that shine by themselves, or returns null if there are none.</summary>
    public static Mesh? Lights(int piece, Vector3 middle)
    {
        var b = new MeshBuilder();
        foreach (var (what, at, turn, scale) in IslandPieces.All[piece].Things)
        {
            if (Shining.FirstOrDefault(prop => Looks(prop) == what)?.Glow is { } glow)
                b.At(middle + new Vector3(at.X, 0, at.Y), turn, scale * Enlarged).Add(glow);
        }
        var lights = b.Build("lights");
        return lights.Positions.Length > 0 ? lights : null;
    }

    private static Mesh Looks(Prop prop) => prop.Looks[0];
}
