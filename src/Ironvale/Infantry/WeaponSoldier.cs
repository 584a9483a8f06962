using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>How a soldier carries one kind of weapon.</summary>
/// <param name="weaponType">The weapon.</param>
/// <param name="animation">How he holds it: the animator's "WeaponType_int".</param>
/// <param name="weaponPos">What the weapon is attached to; active while it is carried.</param>
/// <param name="fireTransform">Where its shots leave; null for the weapon's own muzzle.</param>
public readonly record struct WeaponSoldier(
    Weapon weaponType, byte animation, SceneObject? weaponPos, SceneObject? fireTransform);
