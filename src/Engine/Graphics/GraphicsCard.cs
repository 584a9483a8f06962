namespace Ironvale.Engine.Graphics;

/// <summary>Information about the graphics card.</summary>
public static class GraphicsCard
{
    /// <summary>False in a process without a window.</summary>
    public static bool IsPresent => Window.IsOpen;

    /// <summary>
    /// The card's memory; 0 without a window. For cards that don't report it, a quarter of the machine's memory is
    /// assumed.
    /// </summary>
    public static int MemoryInMegabytes => IsPresent ? Drawing.CardFacts.MemoryInMegabytes : 0;
}
