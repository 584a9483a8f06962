namespace Ironvale.Engine.Graphics;

/// <summary>Lines that are drawn for one frame, for debugging. They do nothing without a window.</summary>
public static class DebugLines
{
    private static readonly List<(Vector3 From, Vector3 To, Color Colour)> Lines = [];

    public static void Add(Vector3 from, Vector3 to, Color colour)
    {
        if (Window.IsOpen)
            Lines.Add((from, to, colour));
    }

    internal static void Draw(QuadList quads, Vector3 forward)
    {
        foreach (var (from, to, colour) in Lines)
            Line.Draw(quads, from, to, 0.05f, colour, forward);
    }

    internal static void Clear() => Lines.Clear();
}
