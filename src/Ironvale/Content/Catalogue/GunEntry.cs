using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A vehicle's main gun.</summary>
/// <param name="Weapon">What it fires.</param>
/// <param name="FiresPerSecond">How often, at best.</param>
/// <param name="MinForce">How fast a shot leaves after a tap, in metres per second: this is how near it can fire.</param>
/// <param name="MaxForce">The same after a long press: this is how far.</param>
/// <param name="ChargeTime">Seconds of pressing from the one to the other.</param>
/// <param name="Damage">A share on top of the weapon's own damage; below 0 for less.</param>
/// <param name="Ammunition">Rounds per life; -1 for any number.</param>
/// <param name="Retreat">How far the barrel slides back, in metres.</param>
/// <param name="Kick">How hard a shot rocks the vehicle.</param>
/// <param name="KickSpeed">How fast it comes to rest again.</param>
public sealed record GunEntry(
    Weapon Weapon,
    [Range(0.1, 20)] float FiresPerSecond,
    [Range(1, 100)] float MinForce,
    [Range(1, 100)] float MaxForce,
    [Range(0.05, 10)] float ChargeTime,
    [Range(-0.9, 3)] float Damage = 0,
    [Range(-1, 1000)] short Ammunition = -1,
    [Range(0, 2)] float Retreat = 0.4f,
    [Range(0, 5)] float Kick = 1,
    [Range(0.1, 20)] float KickSpeed = 3)
{
    // Back at once, then slowly home.
    private static readonly Curve Recoil = new(new CurveKey(0, 0), new CurveKey(0.15f, 1), new CurveKey(1, 0));

    public TankTypeWeaponDefinition ToDefinition() => new()
    {
        weapon = Weapon,
        firesPerSecond = FiresPerSecond,
        minLaunchForce = MinForce,
        maxLaunchForce = MaxForce,
        chargeTime = ChargeTime,
        countAmmo = Ammunition,
        retreat = Retreat,
        fireRecoilMagnitude = Kick,
        fireRecoilSpeed = KickSpeed,
        fireRecoilCurve = Recoil,
        addOnExplosion = Damage,
    };
}
