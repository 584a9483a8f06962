/*
 * Takes both the ground mesh and the places on it from the height formula in OnGround, so objects
 * that callers put at its points rest on the ground that BuildGround made.
 */
using System.Numerics;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;

namespace Ironvale.Bench;

/// <summary>Hilly ground and tanks for the measurements that need a battle.</summary>
internal static class Battlefield
{
    /// <summary>
    /// The height stays between -3.5 and 3.5; at x = 0 and z = 0 it is 2.
    /// </summary>
    public static Vector3 OnGround(float x, float z) => new(x, MathF.Sin(x / 17) * 1.5f + MathF.Cos(z / 23) * 2, z);

    public static void BuildGround(int cells, float cell)
    {
        var vertices = new Vector3[(cells + 1) * (cells + 1)];
        var indices = new List<int>();
        for (var z = 0; z <= cells; z++)
        {
            // Subtracting half the side centres the ground on the origin, so 100 cells of 4 reach
            // from -200 to 200.
            for (var x = 0; x <= cells; x++)
                vertices[z * (cells + 1) + x] = OnGround(x * cell - cells * cell / 2, z * cell - cells * cell / 2);
        }
        for (var z = 0; z < cells; z++)
        {
            for (var x = 0; x < cells; x++)
            {
                var corner = z * (cells + 1) + x;
                // Both triangles of a cell wind the same way, with normals that point up by the
                // right-hand rule.
                indices.AddRange([corner, corner + cells + 1, corner + 1, corner + 1, corner + cells + 1, corner + cells + 2]);
            }
        }
        new SceneObject("ground").Add(new MeshCollider { Vertices = vertices, Indices = [.. indices] });
    }

    public static SceneObject BuildTank(Vector3 at)
    {
        var tank = new SceneObject("tank") { Position = at };
        tank.Add(new BoxCollider { Centre = new Vector3(0, 0.7f, 0), Size = new Vector3(2.4f, 1.2f, 4) });
        var turret = new SceneObject("turret", tank) { LocalPosition = new Vector3(0, 1.5f, 0) };
        turret.Add(new BoxCollider { Size = new Vector3(1.5f, 0.6f, 2) });
        tank.Add(new Body { Mass = 1500 });
        return tank;
    }
}
