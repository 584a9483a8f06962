using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>How a soldier holds one kind of weapon.</summary>
/// <param name="animation">The value of the animator's parameter "WeaponType_int".</param>
/// <param name="weaponPos">The object to which the weapon is attached.</param>
/// <param name="fireTransform">Where shots leave; null for the weapon's own muzzle.</param>
public readonly record struct WeaponSoldier(
    Weapon weaponType, byte animation, SceneObject? weaponPos, SceneObject? fireTransform);
