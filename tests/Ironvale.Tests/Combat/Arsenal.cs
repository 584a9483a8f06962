/*
 * Supplies combat tests with an inventory of six weapons and with templates for the projectiles
 * they fire. Place puts the inventory into the scene, and its entries refer to the templates Shell
 * and Missile. A template calls BuildProjectile, which gives the object its components and chooses
 * its flight by the kind of weapon.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat;

/// <summary>Weapons with round numbers, so that their damage can be worked out by hand.</summary>
internal static class Arsenal
{
    public static readonly Template Shell = new("test shell", o => BuildProjectile(o, Weapon.TankShell));
    public static readonly Template Missile = new("test missile", o => BuildProjectile(o, Weapon.SmallTrackMissile));

    /// <summary>
    /// One instance is shared by all the definitions, so a change to it would show in each of them.
    /// </summary>
    private static readonly WeaponEfects Efect = new() { m_TimeEfect = 1 };

    /// <summary>
    /// The machine gun fires the tank's shell, so its projectiles carry TankShell as their weapon
    /// type. The mines have no prefab, as they aren't fired from a gun here.
    /// </summary>
    public static void Place() => new SceneObject("inventory").Add(new InventoryManager
    {
        m_DefaultInventory = new(
        [
            new WeaponDefItem
            {
                m_WeaponType = Weapon.TankShell,
                m_MaxDamage = 60,
                m_ExplosionRadius = 4,
                m_ExplosionForce = 100,
                m_MaxLifeTime = 5,
                m_SpeedFactor = 1,
                m_RotationInTrajectory = true,
                m_LookRotation = true,
                m_MakeCrater = true,
                m_TrailBulletEfect = TrailBulletEfect.maxPower,
                m_PrefabBullet = Shell,
                m_Efects = [Efect],
            },
            new WeaponDefItem
            {
                m_WeaponType = Weapon.SmallTrackMissile, m_MaxDamage = 20, m_ExplosionRadius = 1, m_SpeedFactor = 1,
                m_LookRotation = true, m_PrefabBullet = Missile, m_Efects = [Efect],
            },
            new WeaponDefItem { m_WeaponType = Weapon.MachineGun, m_SpeedFactor = 1, m_PrefabBullet = Shell, m_Efects = [Efect] },
            new WeaponDefItem { m_WeaponType = Weapon.MineSeek, m_MaxDamage = 10, m_ExplosionRadius = 1, m_Efects = [Efect] },
            new WeaponDefItem { m_WeaponType = Weapon.MineMagnetic, m_MaxDamage = 10, m_ExplosionRadius = 1, m_Efects = [Efect] },
            new WeaponDefItem { m_WeaponType = Weapon.MineProximity, m_MaxDamage = 10, m_ExplosionRadius = 1, m_Efects = [Efect] },
        ]),
    });

    public static void BuildProjectile(SceneObject o, Weapon kind)
    {
        o.Layer = Layers.Number("weapon");
        o.Add<NetObject>();
        o.Add<AudioSource>();
        o.Add(new SphereCollider { Radius = 0.1f, IsTrigger = true });
        o.Add(new Body { IsKinematic = true, IsProjectile = true });
        o.Add(new Explosion { weaponType = kind });
        // Only the tank shell flies on an oblique path; any other kind is built to follow a
        // target.
        o.Add(new Trajectory
        {
            m_trajectoryType = kind == Weapon.TankShell ? trajectoryType.Oblique : trajectoryType.TreekTarget,
        });
    }
}
