namespace Ironvale.Engine.Graphics;

/// <summary>Information about the graphics card.</summary>
public static class GraphicsCard
{
    /// <summary>False in a process without a window.</summary>
    public static bool IsPresent => Window.IsOpen;

    /// <summary>
    /// The card's memory, or the free part of it on cards that only report that; 0 without a window. For cards that report
    /// neither, a quarter of the machine's memory is assumed.
    /// </summary>
    public static int MemoryInMegabytes => IsPresent ? Drawing.CardFacts.MemoryInMegabytes : 0;
}
