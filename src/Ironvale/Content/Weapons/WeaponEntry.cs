using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;

namespace Ironvale.Content.Weapons;

/// <summary>One kind of weapon as designers write it.</summary>
/// <param name="Name">For people.</param>
/// <param name="Kind">Each has at most one entry.</param>
/// <param name="Damage">Health that a direct hit takes from an unarmoured target. A tank has about 100.</param>
/// <param name="Force">
/// The impulse in kg·m/s at its centre. A full charge of a weapon with the trail "maxPower" adds three tenths of the damage
/// times as much.
/// </param>
/// <param name="Radius">Metres that its blast reaches.</param>
/// <param name="Impact">The name of its impacts.</param>
/// <param name="Projectile">The template that is shot, thrown or laid.</param>
/// <param name="InHand">The template that a soldier carries.</param>
/// <param name="Muzzle">The template that flashes where a shot leaves.</param>
/// <param name="FireSound">Heard when a shot leaves.</param>
/// <param name="FlightSound">Repeated while it flies.</param>
/// <param name="Lifetime">Seconds that a projectile flies at most; 0 for as long as it takes.</param>
/// <param name="Speed">
/// How fast the projectile runs through its path: 2 takes half the time. Guns judge their reach by the launch force alone, so a
/// missile that is to fly far but slowly has less than 1.
/// </param>
/// <param name="NoseFollowsPath">Whether it turns as it flies.</param>
/// <param name="Crater">Whether it leaves one.</param>
/// <param name="Trail">When it leaves a wake.</param>
public sealed record WeaponEntry(
    [property: MinLength(1)] string Name, Weapon Kind, [property: Range(0, 1000)] float Damage,
    [property: Range(0, 100_000)] float Force, [property: Range(0, 30)] float Radius, [property: MinLength(1)] string Impact,
    string Projectile = "", string InHand = "", string Muzzle = "", string FireSound = "", string FlightSound = "",
    [property: Range(0, 60)] float Lifetime = 5, [property: Range(0.1, 10)] float Speed = 1, bool NoseFollowsPath = true,
    bool Crater = false, TrailBulletEfect Trail = TrailBulletEfect.none)
{
    private const string File = "Weapons/weapons.json";

    /// <summary>For the <see cref="InventoryManager"/>, of which a program's first scene places one.</summary>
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
