using Ironvale.Combat.Weapons;
using Ironvale.Match;

namespace Ironvale.Combat.Damage;

/// <summary>Everything that can be damaged, whether by itself or for another one.</summary>
public interface IHealth
{
    /// <summary>The object whose colliders are hit.</summary>
    SceneObject Object { get; }

    event dlgOnDeath? onDeath;

    event Action? onChangeHealth;

    /// <summary>A share of <see cref="armor"/>, 0.2 being a fifth more.</summary>
    float addOnArmor { get; set; }

    /// <summary>The percentage of an explosion's damage that it keeps off.</summary>
    float armor { get; set; }

    float currentHealth { get; set; }

    /// <summary>The spawn zones in which it stands.</summary>
    List<SpawnPoint> spawnPoints { get; set; }

    float GetStartingHealth();

    bool IsDeath();

    /// <summary>On the server: hurts it, first its shield, then its health.</summary>
    void TakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType);

    /// <summary>Heals it, up to the starting health.</summary>
    void RestoreHealth(float pAmount);

    void SetShieldLevel(float pLevel);

    /// <summary>On the owner's client: tells the server the armour with its upgrades.</summary>
    void SendAddOnToServer();
}
