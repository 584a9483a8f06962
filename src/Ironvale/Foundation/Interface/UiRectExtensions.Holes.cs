namespace Ironvale.Foundation;

/// <summary>Plain rectangles whose y grows downwards, so that the top is the smaller one.</summary>
public static partial class UiRectExtensions
{
    private static readonly List<Rect> s_emptyList = [];

    public static Rect AddPadding(this Rect r, float padding) =>
        new(r.X - padding, r.Y - padding, r.Width + 2 * padding, r.Height + 2 * padding);

    public static bool HasNoArea(this Rect r) => r.Height < 0.0001f || r.Width < 0.0001f;

    /// <summary>What of r lies above s, over the whole width.</summary>
    public static Rect GetTopRect(this Rect r, Rect s) => new(r.X, r.Y, r.Width, MathF.Max(s.Y - r.Y, 0));

    /// <summary>What lies beside s, as high as both have in common.</summary>
    public static Rect GetLeftRect(this Rect r, Rect s) =>
        new(r.X, MathF.Max(r.Y, s.Y), MathF.Max(s.X - r.X, 0), CommonHeight(r, s));

    public static Rect GetRightRect(this Rect r, Rect s) =>
        new(s.MaxX, MathF.Max(r.Y, s.Y), MathF.Max(r.MaxX - s.MaxX, 0), CommonHeight(r, s));

    public static Rect GetBottomRect(this Rect r, Rect s) => new(r.X, s.MaxY, r.Width, MathF.Max(r.MaxY - s.MaxY, 0));

    /// <summary>
    /// The pieces of r outside s: at most four. Equal rectangles leave one piece without size. Don't change the list.
    /// </summary>
    public static List<Rect> subtract(this Rect r, Rect s)
    {
        if (r.HasNoArea())
            return s_emptyList;
        if (r == s)
            return [default];
        if (!r.Overlaps(s))
            return [r];
        Rect[] pieces = [r.GetTopRect(s), r.GetLeftRect(s), r.GetRightRect(s), r.GetBottomRect(s)];
        return [.. pieces.Where(static piece => !piece.HasNoArea())];
    }

    /// <summary>
    /// The pieces of r outside all holes. A later hole cuts a piece only where at least two pieces remain of it.
    /// </summary>
    public static List<Rect> subtract(this Rect r, IReadOnlyList<Rect> holes)
    {
        if (holes.Count == 0)
            return [r];
        List<Rect> pieces = [.. r.subtract(holes[0])];
        foreach (var hole in holes.Skip(1))
        {
            for (var i = pieces.Count - 1; i >= 0; i--)
            {
                var cut = pieces[i].subtract(hole);
                if (cut.Count < 2)
                    continue;
                pieces.RemoveAt(i);
                pieces.AddRange(cut);
            }
        }
        return pieces;
    }

    private static float CommonHeight(Rect r, Rect s) => MathF.Max(MathF.Min(s.MaxY, r.MaxY) - MathF.Max(s.Y, r.Y), 0);
}
