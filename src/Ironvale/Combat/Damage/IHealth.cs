using Ironvale.Combat.Weapons;
using Ironvale.Match;

namespace Ironvale.Combat.Damage;

/// <summary>An object that can be damaged. A part of a unit passes the damage on to the whole unit.</summary>
public interface IHealth
{
    /// <summary>The object with the colliders that can be hit.</summary>
    SceneObject Object { get; }

    event dlgOnDeath? onDeath;

    event Action? onChangeHealth;

    /// <summary>An addition to <see cref="armor"/> as a share of its value; 0.2 adds a fifth.</summary>
    float addOnArmor { get; set; }

    /// <summary>The percentage of an explosion's damage that is prevented.</summary>
    float armor { get; set; }

    float currentHealth { get; set; }

    /// <summary>The spawn points in whose zones the unit stands.</summary>
    List<SpawnPoint> spawnPoints { get; set; }

    float GetStartingHealth();

    bool IsDeath();

    /// <summary>On the server: damages the shield first, and then the health.</summary>
    void TakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType);

    /// <summary>Restores health, up to the starting health.</summary>
    void RestoreHealth(float pAmount);

    void SetShieldLevel(float pLevel);

    /// <summary>On the owner's client: sends the server the armour with its upgrades.</summary>
    void SendAddOnToServer();
}
