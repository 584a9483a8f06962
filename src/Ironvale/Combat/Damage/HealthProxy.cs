using Ironvale.Combat.Weapons;
using Ironvale.Match;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Belongs to a part of a unit that has its own collider, such as the bubble of its shield. Damage to the part counts as damage
/// to the whole unit.
/// </summary>
public sealed class HealthProxy : Component, IHealth
{
    public event dlgOnDeath? onDeath { add => m_HealthRef.onDeath += value; remove => m_HealthRef.onDeath -= value; }

    public event Action? onChangeHealth
    {
        add => m_HealthRef.onChangeHealth += value;
        remove => m_HealthRef.onChangeHealth -= value;
    }

    /// <summary>The health of the whole unit.</summary>
    public HealthCustom m_HealthRef { get; set; } = null!;

    public float addOnArmor { get => m_HealthRef.addOnArmor; set => m_HealthRef.addOnArmor = value; }

    public float armor { get => m_HealthRef.armor; set => m_HealthRef.armor = value; }

    public float currentHealth { get => m_HealthRef.currentHealth; set => m_HealthRef.currentHealth = value; }

    public List<SpawnPoint> spawnPoints { get => m_HealthRef.spawnPoints; set => m_HealthRef.spawnPoints = value; }

    public float GetStartingHealth() => m_HealthRef.GetStartingHealth();

    public bool IsDeath() => m_HealthRef.IsDeath();

    public void TakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType) =>
        m_HealthRef.TakeDamage(pAmount, pByEnemy, pWeaponType);

    public void RestoreHealth(float pAmount) => m_HealthRef.RestoreHealth(pAmount);

    public void SetShieldLevel(float pLevel) => m_HealthRef.SetShieldLevel(pLevel);

    public void SendAddOnToServer() => m_HealthRef.SendAddOnToServer();
}
