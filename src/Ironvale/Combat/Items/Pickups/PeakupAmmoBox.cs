using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Items;

/// <summary>Refills a vehicle's ammunition and restores some of its health.</summary>
public sealed class PeakupAmmoBox : PeakupObject
{
    public float m_HealthRestore { get; set; } = 40;

    /// <summary>The kinds of equipment whose stock is refilled.</summary>
    public ArtefactType[] m_RestoreArtefactType { get; set; } = [];

    protected override bool Grant(SceneObject to)
    {
        var granted = false;
        if (to.Get<SecondaryWeapon>() is { } secondary)
        {
            secondary.RestoreCountSecondaryWeapons(m_RestoreArtefactType);
            granted = true;
        }
        if (to.Get<Shooting>() is { maxCountAmmo: >= 0 } gun)
        {
            gun.Networkm_CurrentCountAmmo = gun.maxCountAmmo;
            granted = true;
        }
        if (m_HealthRestore > 0 && to.Get<IHealth>() is { } health)
        {
            health.RestoreHealth(m_HealthRestore);
            granted = true;
        }
        return granted;
    }

    protected override Action? Remember(SceneObject user)
    {
        var secondary = user.Get<SecondaryWeapon>();
        var stock = secondary?.GetStock();
        var gun = user.Get<Shooting>();
        var shots = gun?.Networkm_CurrentCountAmmo ?? 0;
        var health = user.Get<HealthCustom>();
        var before = health?.currentHealth ?? 0;
        // Takes the effect back if the server refuses the box.
        return () =>
        {
            secondary?.LowerStock(stock!);
            gun?.Networkm_CurrentCountAmmo = Math.Min(gun.Networkm_CurrentCountAmmo, shots);
            // If the server has sent the vehicle's health since, that health is kept.
            if (health is not null && health.currentHealth == MathF.Min(before + m_HealthRestore, health.startingHealth))
                health.currentHealth = before;
        };
    }
}
