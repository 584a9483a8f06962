namespace Ironvale.Net;

/// <summary>How angles are sent.</summary>
public enum CompressionSyncMode
{
    /// <summary>Four bytes for each angle.</summary>
    None = 0,

    /// <summary>Whole degrees, two bytes for each angle.</summary>
    Low = 1,

    /// <summary>
    /// One code of up to five bytes for all three angles of a rotation. Where fewer angles are sent, or a speed of rotation, the
    /// same as <see cref="Low"/>.
    /// </summary>
    High = 2,
}
