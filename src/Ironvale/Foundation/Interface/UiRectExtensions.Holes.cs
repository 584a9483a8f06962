namespace Ironvale.Foundation;

/// <summary>
/// Cuts rectangles into pieces around holes. In these rectangles y grows downwards, so the top edge has the smaller y.
/// </summary>
public static partial class UiRectExtensions
{
    private static readonly List<Rect> s_emptyList = [];

    public static Rect AddPadding(this Rect r, float padding) =>
        new(r.X - padding, r.Y - padding, r.Width + 2 * padding, r.Height + 2 * padding);

    public static bool HasNoArea(this Rect r) => r.Height < 0.0001f || r.Width < 0.0001f;

    /// <summary>The part of r above s, as wide as r.</summary>
    public static Rect GetTopRect(this Rect r, Rect s) => new(r.X, r.Y, r.Width, MathF.Max(s.Y - r.Y, 0));

    /// <summary>The part of r to the left of s, as high as the two have in common.</summary>
    public static Rect GetLeftRect(this Rect r, Rect s) =>
        new(r.X, MathF.Max(r.Y, s.Y), MathF.Max(s.X - r.X, 0), CommonHeight(r, s));

    public static Rect GetRightRect(this Rect r, Rect s) =>
        new(s.MaxX, MathF.Max(r.Y, s.Y), MathF.Max(r.MaxX - s.MaxX, 0), CommonHeight(r, s));

    public static Rect GetBottomRect(this Rect r, Rect s) => new(r.X, s.MaxY, r.Width, MathF.Max(r.MaxY - s.MaxY, 0));

    /// <summary>
    /// The pieces of r outside s, at most four. Two equal rectangles leave one piece without area. The list may be shared: don't
    /// change it.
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
    /// The pieces of r outside all holes. From the second hole on, a piece is only cut if the hole leaves at least two pieces of
    /// it.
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
