using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Damage;

/// <summary>Handles damage. The attacker is null if it is unknown.</summary>
public delegate void dlgOnTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType);
