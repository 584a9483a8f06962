using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Damage;

/// <summary>Handles a death. The killer is given by its network id; 0 stands for a death without a networked killer.</summary>
public delegate void dlgOnDeath(uint pNetIDByEnemy, Weapon pWeaponType);
