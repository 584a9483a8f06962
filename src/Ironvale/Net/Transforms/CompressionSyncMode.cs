namespace Ironvale.Net;

/// <summary>How angles are sent.</summary>
public enum CompressionSyncMode
{
    /// <summary>Four bytes for each angle.</summary>
    None = 0,

    /// <summary>Whole degrees, two bytes for each angle.</summary>
    Low = 1,

    /// <summary>
    /// All three angles of a rotation as one code of up to five bytes; otherwise the same as <see cref="Low"/>.
    /// </summary>
    High = 2,
}
