/*
 * Builds one coin mesh when the class is first used, with the same raised disc and star on both
 * faces, so it looks right whichever way up it lies.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>
/// A gold coin that lies flat, one metre wide. The Paint colour of its renderer, or the colour of its particle, makes it brighter
/// or darker.
/// </summary>
internal static class Coin
{
    /// <summary>
    /// Must stay above Mesh: static fields are set in textual order, and Build adds this star.
    /// </summary>
    private static readonly Mesh Star = BuildStar();

    public static readonly Mesh Mesh = Build();

    private static Mesh Build()
    {
        const float half = 0.08f;
        var b = new MeshBuilder().Vary(0.02f).Painted(0xF0A92C)
            .Turned(
                new(0, -half, 0), Vector3.UnitY, 12, new(0, 0.4f), new(0, 0.46f), new(0.03f, 0.5f),
                new(2 * half - 0.03f, 0.5f), new(2 * half, 0.46f), new(2 * half, 0.4f));
        foreach (var side in (float[])[1, -1])
        {
            // Each disc starts 0.01 inside the coin and ends at 0.095, just below the star's
            // corners at 0.1.
            b.Painted(0xFFD35C).Cylinder(new(0, side * (half - 0.01f), 0), new(0, side * (half + 0.015f), 0), 0.36f, sides: 12);
            b.Painted(0xFFF0B0).Placed(Matrix4x4.CreateScale(1, side, 1)).Add(Star);
            b.Home();
        }
        return b.Build("coin");
    }

    private static Mesh BuildStar()
    {
        var b = new MeshBuilder().Painted(0xFFF3C0);
        for (var i = 0; i < 5; i++)
        {
            Vector3 Corner(float turn, float radius) => new(MathF.Sin(turn) * radius, 0.1f, MathF.Cos(turn) * radius);
            var at = i * MathF.Tau / 5;
            // Tips are 72 degrees apart with notches 36 degrees to either side, so neighbouring
            // tips share a notch. Both facets of a tip rise to the same centre at 0.13.
            b.Facet(new Vector3(0, 0.13f, 0), Corner(at - MathF.Tau / 10, 0.12f), Corner(at, 0.28f));
            b.Facet(new Vector3(0, 0.13f, 0), Corner(at, 0.28f), Corner(at + MathF.Tau / 10, 0.12f));
        }
        return b.Build("star");
    }
}
