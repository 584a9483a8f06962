using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Items;

/// <summary>Refills a vehicle's ammunition and mends it.</summary>
public sealed class PeakupAmmoBox : PeakupObject
{
    public float m_HealthRestore { get; set; } = 40;

    /// <summary>Of which secondary weapons the stock is refilled.</summary>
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
}
