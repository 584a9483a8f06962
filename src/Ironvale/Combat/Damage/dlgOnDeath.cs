using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Damage;

/// <summary>Something has died, by the net id of its killer: 0 when nobody networked did it.</summary>
public delegate void dlgOnDeath(uint pNetIDByEnemy, Weapon pWeaponType);
