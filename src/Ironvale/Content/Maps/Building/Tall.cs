using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The materials of houses and other things that are so tall that they can hide a street. They are cut away where they stand
/// between the player's surroundings and the camera.
/// </summary>
internal static class Tall
{
    /// <summary>The height in metres from which on a thing hides more than a vehicle behind it.</summary>
    private const float Height = 3;

    private static readonly Material Wall = new("tall") { Opens = true };

    private static readonly Material Window = new("lit and tall") { Opens = true, Emission = Lit.Material.Emission };

    public static Material For(Mesh mesh) => IsTall(mesh) ? Wall : Material.Plain;

    public static Material ForLitPartsOf(Mesh mesh) => IsTall(mesh) ? Window : Lit.Material;

    private static bool IsTall(Mesh mesh) => mesh.Bounds.Max.Y > Height;
}
