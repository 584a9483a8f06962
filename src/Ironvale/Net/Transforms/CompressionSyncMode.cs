namespace Ironvale.Net;

/// <summary>How angles travel.</summary>
public enum CompressionSyncMode
{
    /// <summary>Four bytes each.</summary>
    None = 0,

    /// <summary>Whole degrees, two bytes each.</summary>
    Low = 1,

    /// <summary>The same, but all three angles of a rotation together as one code of up to five bytes.</summary>
    High = 2,
}
