namespace Ironvale.Combat.Items;

/// <summary>Refills a vehicle's ammunition and mends it.</summary>
public sealed partial class PeakupAmmoBox : PeakupObject
{
    public float m_HealthRestore { get; set; } = 40;

    /// <summary>Of which secondary weapons the stock is refilled.</summary>
    public ArtefactType[] m_RestoreArtefactType { get; set; } = [];
}
