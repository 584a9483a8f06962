namespace Ironvale.Online;

/// <summary>The place of the question where on earth the device is. So far nobody asks it, so no region is preferred.</summary>
public static class GeoCountry
{
    /// <summary>Called when the program starts.</summary>
    public static void Init() { }
}
