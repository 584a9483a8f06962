using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Weapons;

/// <summary>
/// The model of a weapon in a soldier's hand. The origin is the hand: x points right, y up, and z in the direction of the shot.
/// </summary>
/// <param name="Kind">The kind of weapon.</param>
/// <param name="Stance">How the soldier holds it: the value of the animator's "WeaponType_int".</param>
/// <param name="Muzzle">The point where the shot leaves the weapon.</param>
public sealed record HandWeapon(Weapon Kind, byte Stance, Vector3 Muzzle, Mesh Mesh);
