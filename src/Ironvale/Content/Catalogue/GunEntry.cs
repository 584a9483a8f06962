using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A gun of a vehicle, or of a piece of equipment.</summary>
/// <param name="Weapon">What it fires, and so what a hit does.</param>
/// <param name="FiresPerSecond">How often, at best.</param>
/// <param name="MinForce">How fast a shot leaves after a tap, in metres per second.</param>
/// <param name="MaxForce">
/// The same after a long press: this is how far it carries. A gun with a single force fires as long as it is pressed.
/// </param>
/// <param name="ChargeTime">Seconds of pressing from the one to the other.</param>
/// <param name="Shock">A share on top of the force with which its blasts push; they hurt no more for it.</param>
/// <param name="Ammunition">Rounds until it must be loaded or refilled; -1 for any number.</param>
/// <param name="Recoil">How far a shot throws the barrel back, in metres.</param>
/// <param name="RecoilTime">Seconds until it is home again.</param>
/// <param name="Kick">How much speed a full shot takes from the vehicle, in metres per second.</param>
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
    // A shot pushes by four times its own speed, times the factor in the definition.
    private const float PushPerSpeed = 4;

    // Back at once, then slowly home.
    private static readonly Curve RecoilCurve = new(new CurveKey(0, 0), new CurveKey(0.15f, 1), new CurveKey(1, 0));

    /// <param name="mass">The vehicle's, in kilograms.</param>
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
