using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;

namespace Ironvale.Content.Weapons;

/// <summary>The settings of one kind of weapon, as the weapons' file has them.</summary>
/// <param name="Name">The name for readers of the file and of error messages.</param>
/// <param name="Kind">The kind of weapon. Each kind has at most one entry.</param>
/// <param name="Damage">The health that a direct hit takes from an unarmoured target.</param>
/// <param name="Force">
/// The impulse in kg·m/s at the centre of the explosion. If Trail is "maxPower", holding the fire button longer increases
/// it.
/// </param>
/// <param name="Radius">The radius of the explosion, in metres.</param>
/// <param name="Impact">The name by which "impacts.json" describes the weapon's hits.</param>
/// <param name="Projectile">The template that is shot, thrown or laid.</param>
/// <param name="InHand">The template that a soldier carries.</param>
/// <param name="Muzzle">The template of the muzzle flash.</param>
/// <param name="FireSound">The sound of a shot.</param>
/// <param name="FlightSound">The sound that repeats while the projectile flies.</param>
/// <param name="Lifetime">The longest flight of a projectile in seconds. With 0, there is no limit.</param>
/// <param name="Speed">
/// How fast the projectile runs through its path: 2 takes half the time. The range of a gun depends on the launch force alone, so
/// a missile that flies far but slowly has less than 1.
/// </param>
/// <param name="NoseFollowsPath">Whether the projectile's nose follows its path.</param>
/// <param name="Crater">Whether the explosion leaves a crater.</param>
/// <param name="Trail">
/// When the projectile leaves a trail of smoke. With "maxPower", it does so only after a long press of the fire button.
/// </param>
public sealed record WeaponEntry(
    [property: MinLength(1)] string Name, Weapon Kind, [property: Range(0, 1000)] float Damage,
    [property: Range(0, 100_000)] float Force, [property: Range(0, 30)] float Radius, [property: MinLength(1)] string Impact,
    string Projectile = "", string InHand = "", string Muzzle = "", string FireSound = "", string FlightSound = "",
    [property: Range(0, 60)] float Lifetime = 5, [property: Range(0.1, 10)] float Speed = 1, bool NoseFollowsPath = true,
    bool Crater = false, TrailBulletEfect Trail = TrailBulletEfect.none)
{
    private const string File = "Weapons/weapons.json";

    /// <summary>Reads all weapons, for the <see cref="InventoryManager"/>.</summary>
    public static WeaponDefList ReadAll()
    {
        var impacts = ImpactEntry.ReadAll();
        var items = new List<WeaponDefItem>();
        foreach (var entry in ContentFile.ReadList<WeaponEntry>(File))
        {
            if (items.Exists(item => item.m_WeaponType == entry.Kind))
                throw ContentFile.Fail(File, entry.Name, $"{entry.Kind} has an entry already.");
            if (!impacts.Contains(entry.Impact))
                throw ContentFile.Fail(File, entry.Name, $"there is no impact \"{entry.Impact}\".");
            items.Add(entry.Make([.. impacts[entry.Impact]]));
        }
        return new WeaponDefList(items);
    }

    private WeaponDefItem Make(WeaponEfects[] efects) => new()
    {
        itemName = Name,
        m_WeaponType = Kind,
        m_MaxDamage = Damage,
        m_ExplosionForce = Force,
        m_ExplosionRadius = Radius,
        m_FireClip = GameSounds.Require(File, Name, FireSound),
        m_FireEfect = GameTemplates.Require(File, Name, Muzzle),
        m_TrajectoryClip = GameSounds.Require(File, Name, FlightSound),
        m_MaxLifeTime = Lifetime,
        m_PrefabBullet = GameTemplates.Require(File, Name, Projectile),
        m_PrefabWeapon = GameTemplates.Require(File, Name, InHand),
        m_SpeedFactor = Speed,
        m_RotationInTrajectory = NoseFollowsPath,
        m_LookRotation = true,
        m_MakeCrater = Crater,
        m_TrailBulletEfect = Trail,
        m_Efects = efects,
    };
}
