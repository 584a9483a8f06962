namespace Ironvale.Combat.Items;

/// <summary>Gives a shield of a certain strength, whatever the old one's was.</summary>
public sealed partial class PeakupShield : PeakupObject
{
    public float m_ShieldValue { get; set; } = 40;
}
