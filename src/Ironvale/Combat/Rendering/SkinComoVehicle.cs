using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>A painted part of a vehicle's model.</summary>
/// <param name="render">The renderer of the part.</param>
/// <param name="colorSurface">The colour below the camouflage.</param>
/// <param name="scale">The size of the pattern, relative to the usual one.</param>
public readonly record struct SkinComoVehicle(MeshRenderer render, Color colorSurface, float scale = 1);
