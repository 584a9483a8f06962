namespace Ironvale.Engine.Graphics;

/// <summary>Facts about what draws the pictures.</summary>
public static class GraphicsCard
{
    /// <summary>False in a process without a window.</summary>
    public static bool IsPresent => Window.IsOpen;

    /// <summary>0 without a window. Cards that don't tell are taken to have a quarter of the machine's memory.</summary>
    public static int MemoryInMegabytes => IsPresent ? Drawing.CardFacts.MemoryInMegabytes : 0;
}
