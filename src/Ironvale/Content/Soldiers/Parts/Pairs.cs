using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers.Parts;

internal static class Pairs
{
    /// <summary>Adds a box on the right and its mirror image on the left.</summary>
    public static MeshBuilder Pair(this MeshBuilder b, Vector3 at, Vector3 turn, Vector3 size, float bevel)
    {
        foreach (var side in (ReadOnlySpan<float>)[1, -1])
            b.At(at with { X = side * at.X }, Rotations.FromEuler(turn.X, side * turn.Y, side * turn.Z))
                .Box(default, size, bevel);
        return b.Home();
    }
}
