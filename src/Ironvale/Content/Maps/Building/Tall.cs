using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The materials of houses and other things that are so large that they can hide a street. They are cut away where they stand
/// between the player's surroundings and the camera. Ships, trees and rocks would only look broken.
/// </summary>
internal static class Tall
{
    /// <summary>The height in metres from which on a thing hides more than a vehicle behind it.</summary>
    private const float Height = 3;

    /// <summary>The least width and length in metres of such a thing.</summary>
    private const float Width = 5;

    private static readonly Material Wall = new("tall") { Opens = true };

    private static readonly Material Window = new("lit and tall") { Opens = true, Emission = Lit.Material.Emission };

    public static Material For(Mesh mesh) => IsTall(mesh) ? Wall : Material.Plain;

    public static Material ForLitPartsOf(Mesh mesh) => IsTall(mesh) ? Window : Lit.Material;

    private static bool IsTall(Mesh mesh) =>
        mesh.Bounds.Max.Y > Height && MathF.Min(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) > Width;
}
