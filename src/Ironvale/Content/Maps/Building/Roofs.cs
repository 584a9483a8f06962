using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>Roofs for houses that are built with a <see cref="MeshBuilder"/>.</summary>
internal static class Roofs
{
    /// <summary>Adds a roof with its ridge along z: two slopes with rows of tiles, and the gable walls below them.</summary>
    /// <param name="b">The builder of the house.</param>
    /// <param name="foot">The middle of the house, at the height of its eaves.</param>
    /// <param name="size">The width and the depth of the house.</param>
    /// <param name="height">The height from the eaves to the ridge.</param>
    /// <param name="tiles">The colour of the roof.</param>
    /// <param name="walls">The colour of the gable walls.</param>
    public static MeshBuilder Gable(this MeshBuilder b, Vector3 foot, Vector2 size, float height, int tiles, int walls)
    {
        const float overhang = 0.45f;
        var half = size.X / 2;
        b.Plain(walls);
        foreach (var end in (float[])[-1, 1])
        {
            var z = foot.Z + end * size.Y / 2;
            var left = new Vector3(foot.X - half, foot.Y, z);
            var right = new Vector3(foot.X + half, foot.Y, z);
            var top = new Vector3(foot.X, foot.Y + height, z);
            b.Facet(end < 0 ? [left, top, right] : [right, top, left]);
        }
        var slope = MathF.Sqrt(half * half + height * height) + overhang;
        var angle = MathF.Atan2(height, half);
        foreach (var side in (float[])[-1, 1])
        {
            // Each row of tiles lies a little over the one below it.
            const int rows = 4;
            for (var row = 0; row < rows; row++)
            {
                var down = slope * (row + 0.5f) / rows;
                var at = foot
                    + new Vector3(
                        side * MathF.Cos(angle) * down, height - MathF.Sin(angle) * down + 0.09f + 0.025f * (rows - row), 0);
                b.Plain(tiles).Placed(Matrix4x4.CreateRotationZ(-side * (angle - 0.04f)) * Matrix4x4.CreateTranslation(at))
                    .Box(default, new(slope / rows + 0.12f, 0.16f, size.Y + 2 * overhang), 0.04f);
            }
        }
        return b.Home().Plain(tiles)
            .Box(foot + new Vector3(0, height + 0.2f, 0), new(0.4f, 0.2f, size.Y + 2 * overhang + 0.1f), 0.06f);
    }
}
