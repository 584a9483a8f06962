namespace Ironvale.Engine.Graphics.Drawing;

internal static class CardFacts
{
    // The queries for the memory of the graphics card. Each works on the cards of one manufacturer, and both answer in kilobytes.
    private const int TotalMemory = 0x9048;
    private const int FreeTextureMemory = 0x87FC;

    public static int MemoryInMegabytes { get; } =
        Math.Max(Gl.Ask(TotalMemory), Gl.Ask(FreeTextureMemory)) is > 0 and var kilobytes
            ? kilobytes / 1024
            : Device.MemoryInMegabytes / 4;
}
