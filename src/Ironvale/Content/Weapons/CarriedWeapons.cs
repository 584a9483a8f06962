/*
 * Turns the models of HandWeapons into templates of networked objects that can shoot. Make builds
 * the common parts from a model, a rate of fire and a force, then lets an optional function adjust
 * the gun. Launcher and grenades use that step.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Content.Weapons;

/// <summary>
/// The weapons that soldiers carry, as networked objects. The greater the force of a shot, the farther it flies.
/// </summary>
public static class CarriedWeapons
{
    public static readonly Template Pistol = Make(HandWeapons.Pistol, perSecond: 0.9f, force: 22);

    public static readonly Template AK47 = Make(HandWeapons.Ak47, perSecond: 1.1f, force: 26);

    public static readonly Template AssultRifle02 = Make(HandWeapons.AssaultRifle, perSecond: 1.3f, force: 27);

    public static readonly Template MachineGun = Make(HandWeapons.MachineGun, perSecond: 2.2f, force: 28);

    /// <summary>
    /// At 0.16 shots per second, a shot takes 1 / 0.16 = 6.25 seconds.
    /// </summary>
    public static readonly Template RPG = Make(HandWeapons.RocketLauncher, perSecond: 0.16f, force: 25, static (weapon, gun) =>
    {
        // The muzzle is already enlarged: 0.13 and 0.5 in the model become a height of 0.156 and a
        // z of 0.6.
        gun.shellPosicion = [new SceneObject("Post", weapon) { LocalPosition = HandWeapons.RocketLauncher.Muzzle }];
        gun.maxCountAmmo = 1;
    });

    public static readonly Template Grenade = Make(HandWeapons.Grenade, perSecond: 0.22f, force: 13, BeThrown);

    public static readonly Template GreeSmokeGranade = Make(HandWeapons.SmokeGrenade, perSecond: 0.05f, force: 13, BeThrown);

    private static void BeThrown(SceneObject weapon, Shooting gun)
    {
        // Make has set both forces to 13. Only the lower one changes, so throws range from 5 to
        // 13, where guns have a single force.
        gun.minLaunchForce = 5;
        gun.maxChargeTime = 0.2f;
    }

    private static Template Make(HandWeapon look, float perSecond, float force, Action<SceneObject, Shooting>? addRest = null) =>
        new($"Carried{look.Kind}", weapon =>
        {
            weapon.Add(new MeshRenderer { Mesh = look.Mesh });
            weapon.Add<NetObject>();
            var gun = weapon.Add(new Shooting
            {
                weapon = look.Kind,
                firesPerSecond = perSecond,
                minLaunchForce = force,
                maxLaunchForce = force,
                maxChargeTime = 0.1f,
                retreat = 0,
                fireTransform = new SceneObject("Muzzle", weapon) { LocalPosition = look.Muzzle },
                m_ShootingAudio = weapon.Add(new AudioSource { Group = GameMixer.InGameSounds, Volume = 0.6f }),
            });
            // This comes last, so that the function finds a complete gun and its values replace
            // those above.
            addRest?.Invoke(weapon, gun);
        });
}
