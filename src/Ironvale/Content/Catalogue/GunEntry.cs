using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a gun on a vehicle or a piece of equipment.</summary>
/// <param name="Weapon">The weapon that it fires, which decides the effect of a hit.</param>
/// <param name="FiresPerSecond">The highest rate of fire.</param>
/// <param name="MinForce">The speed of a shot after a short press, in metres per second.</param>
/// <param name="MaxForce">
/// The speed of a shot after a full charge, in metres per second, which decides the gun's range. A gun whose two speeds are equal
/// fires as long as the button is held.
/// </param>
/// <param name="ChargeTime">Seconds of pressing until the charge is full.</param>
/// <param name="Shock">The share by which its explosions push more than usual. They do no more damage.</param>
/// <param name="Ammunition">The number of rounds until the gun must be refilled, or -1 for no limit.</param>
/// <param name="Recoil">How far a shot throws the barrel back, in metres.</param>
/// <param name="RecoilTime">Seconds until the barrel is back at its place.</param>
/// <param name="Kick">The speed that a fully charged shot takes from the vehicle, in metres per second.</param>
public sealed record GunEntry(
    Weapon Weapon,
    [Range(0.1, 20)] float FiresPerSecond,
    [Range(1, 100)] float MinForce,
    [Range(1, 100)] float MaxForce,
    [Range(0.05, 10)] float ChargeTime = 0.1f,
    [Range(0, 3)] float Shock = 0,
    [Range(-1, 1000)] short Ammunition = -1,
    [Range(0, 1)] float Recoil = 0.3f,
    [Range(0.05, 2)] float RecoilTime = 0.4f,
    [Range(0, 5)] float Kick = 0.5f)
{
    // A shot pushes the vehicle by the product of this number, the shot's speed and the definition's "retreat".
    private const float PushPerSpeed = 4;

    // The barrel jumps back and returns slowly.
    private static readonly Curve RecoilCurve = new(new CurveKey(0, 0), new CurveKey(0.15f, 1), new CurveKey(1, 0));

    /// <param name="mass">The mass of the vehicle, in kilograms.</param>
    public TankTypeWeaponDefinition ToDefinition(float mass) => new()
    {
        weapon = Weapon,
        firesPerSecond = FiresPerSecond,
        minLaunchForce = MinForce,
        maxLaunchForce = MaxForce,
        chargeTime = ChargeTime,
        countAmmo = Ammunition,
        retreat = Kick * mass / (PushPerSpeed * MaxForce),
        fireRecoilMagnitude = Recoil,
        fireRecoilSpeed = 1 / RecoilTime,
        fireRecoilCurve = RecoilCurve,
        addOnExplosion = Shock,
    };
}
