using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Damage;

/// <summary>Something has lost that much health, by an attacker who may be unknown.</summary>
public delegate void dlgOnTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType);
