using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>A painted part of a vehicle.</summary>
/// <param name="render">Draws it.</param>
/// <param name="colorSurface">Lies under the camouflage.</param>
/// <param name="scale">How much larger the pattern is than usual.</param>
public readonly record struct SkinComoVehicle(MeshRenderer render, Color colorSurface, float scale = 1);
