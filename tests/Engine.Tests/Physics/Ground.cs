/*
 * Builds test terrain: a grid of vertices whose heights come from a callback, joined into
 * triangles on one mesh collider.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Physics;

/// <summary>Makes grounds from triangles.</summary>
internal static class Ground
{
    /// <summary>A square around the origin, cut into cells of two triangles each. Size and cell are in metres.</summary>
    public static SceneObject Make(float size, float cell, Func<float, float, float> height)
    {
        // The division is cut to a whole number, so size should be a multiple of cell. Size 20 and
        // cell 5 give 4 cells a side, 25 vertices and 32 triangles.
        var cells = (int)(size / cell);
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (var z = 0; z <= cells; z++)
        {
            for (var x = 0; x <= cells; x++)
            {
                var east = x * cell - size / 2;
                var north = z * cell - size / 2;
                vertices.Add(new Vector3(east, height(east, north), north));
                if (x == cells || z == cells)
                    continue;
                // A row holds cells + 1 vertices, so the next row's neighbour is that far on. Both
                // triangles are wound to face up, which rays from above rely on.
                var corner = z * (cells + 1) + x;
                indices.AddRange([corner, corner + cells + 1, corner + 1, corner + 1, corner + cells + 1, corner + cells + 2]);
            }
        }
        var ground = new SceneObject("ground");
        ground.Add(new MeshCollider { Vertices = [.. vertices], Indices = [.. indices] });
        return ground;
    }
}
