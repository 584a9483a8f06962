using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>How a soldier holds one kind of weapon.</summary>
/// <param name="weaponType">The kind of weapon.</param>
/// <param name="animation">The pose: the animator's "WeaponType_int".</param>
/// <param name="weaponPos">The object to which the weapon is attached; active while the weapon is carried.</param>
/// <param name="fireTransform">The object at which shots leave the weapon; null if they leave at the weapon's own muzzle.</param>
public readonly record struct WeaponSoldier(
    Weapon weaponType, byte animation, SceneObject? weaponPos, SceneObject? fireTransform);
