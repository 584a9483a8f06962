using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>A place for a decal.</summary>
/// <param name="m_decalPosition">
/// The object that defines the place: it faces the surface, and its scale is the decal's size.
/// </param>
/// <param name="m_maskDecal">The kinds of decals that can be shown there.</param>
public readonly record struct DecalPosition(SceneObject m_decalPosition, DecalType m_maskDecal = (DecalType)(-1));
