using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Weapons;

/// <summary>What a soldier carries, seen from his fist: x right, y up, z where it shoots.</summary>
/// <param name="Kind">The weapon.</param>
/// <param name="Stance">How he holds it: the animator's "WeaponType_int".</param>
/// <param name="Muzzle">Where the shot leaves it.</param>
/// <param name="Mesh">The thing itself.</param>
public sealed record HandWeapon(Weapon Kind, byte Stance, Vector3 Muzzle, Mesh Mesh);
