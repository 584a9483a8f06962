using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>A place for a sticker.</summary>
/// <param name="m_decalPosition">Looks at the armour; its scale is the sticker's size.</param>
/// <param name="m_maskDecal">What may be shown there.</param>
public readonly record struct DecalPosition(SceneObject m_decalPosition, DecalType m_maskDecal = (DecalType)(-1));
