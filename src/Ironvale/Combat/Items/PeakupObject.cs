namespace Ironvale.Combat.Items;

/// <summary>An item that lies on the map until somebody drives over it.</summary>
public abstract partial class PeakupObject : UsingItemBase
{
    /// <summary>The layers of those who can take it.</summary>
    public int m_Mask { get; set; }
}
