using Ironvale.Combat.Items;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>Counts the vehicle's stock of equipment.</summary>
public sealed partial class SecondaryWeapon
{
    /// <summary>Returns the stock of a kind, or an empty entry if the vehicle doesn't carry it.</summary>
    public ArtefactCount GetByTypeSecondaryWeapons(ArtefactType pArtefactType) =>
        IndexOf(pArtefactType) is >= 0 and var index ? m_ListArtefactCount[index] : default;

    /// <summary>Returns how many pieces of the selected kind are left.</summary>
    public int GetItensCount() =>
        m_ActiveSecondaryWeaponIDSlot?.Value is { } selected ? GetItensCount(selected.weapon, selected.artefactType) : 0;

    public int GetItensCount(Weapon pWeapon, ArtefactType pArtefactType) =>
        Only.OnClient() && IndexOf(pArtefactType) is >= 0 and var index && m_ListArtefactCount[index].weapon == pWeapon
            ? m_ListArtefactCount[index].Count
            : 0;

    public void SetItensCount(Weapon pWeapon, ArtefactType pArtefactType, int pCount)
    {
        if (!Only.OnClient() || IndexOf(pArtefactType) is not (>= 0 and var index)
            || m_ListArtefactCount[index].weapon != pWeapon)
            return;
        m_ListArtefactCount[index] = m_ListArtefactCount[index] with { Count = (byte)pCount };
        NotifiHUDChangeMines();
    }

    /// <summary>Refills all kinds.</summary>
    public void RestoreCountSecondaryWeapons() => Restore(static _ => true);

    public void RestoreCountSecondaryWeapons(params ArtefactType[] pArtefactTypes) => Restore(pArtefactTypes.Contains);

    /// <summary>Returns a copy of the stock, for <see cref="LowerStock"/>.</summary>
    internal ArtefactCount[] GetStock() => [.. m_ListArtefactCount];

    /// <summary>Takes back a refill that the server has refused.</summary>
    internal void LowerStock(ArtefactCount[] pTo)
    {
        foreach (var before in pTo)
        {
            if (GetItensCount(before.weapon, before.artefactType) > before.Count)
                SetItensCount(before.weapon, before.artefactType, before.Count);
        }
    }

    private void Restore(Predicate<ArtefactType> pIsMeant)
    {
        ForgetPlaced();
        for (var i = 0; i < m_ListArtefactCount.Count; i++)
        {
            var carried = m_ListArtefactCount[i];
            if (carried.Count >= carried.MaxNum || !pIsMeant(carried.artefactType))
                continue;
            m_ListArtefactCount[i] = carried with { Count = carried.MaxNum };
            NotifiHUDChangeMines();
        }
    }

    private void AddStock(ArtefactDefinition pArtefact, int pCount) =>
        m_ListArtefactCount.Add(new ArtefactCount(pArtefact.artefactType, pArtefact.weapon, (byte)pCount, (byte)pCount));

    private int IndexOf(ArtefactType pArtefactType) =>
        m_ListArtefactCount.FindIndex(carried => carried.artefactType == pArtefactType);
}
