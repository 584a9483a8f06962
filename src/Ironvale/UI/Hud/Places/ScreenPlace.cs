using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// The place of one thing that lies over a battle on the screen. Whoever shows something there takes its area here, and asks here
/// for ground that nothing more important has taken. So signs, messages and cards leave each other room without knowing each
/// other. All areas are in pixels from the lower left corner.
/// </summary>
public sealed class ScreenPlace(OverBattle kind)
{
    // Areas may overlap by this many pixels, because moved areas are rounded.
    private const float k_hair = 0.01f;

    // An area that was moved out of one place may lie on the next one, so it is checked again, up to this many times.
    private const int k_passes = 4;

    private static readonly List<ScreenPlace> s_taken = [];

    static ScreenPlace() => GameLoop.Resetting += s_taken.Clear;

    /// <summary>All places that are taken now, in the order in which they were taken.</summary>
    public static IReadOnlyList<ScreenPlace> Taken => s_taken;

    public OverBattle Kind => kind;

    /// <summary>The area that was taken last.</summary>
    public Rect Area { get; private set; }

    /// <summary>
    /// The distance of the thing from the player. Of two places of the same kind, the nearer one is more important, and at the
    /// same distance the one that was taken first.
    /// </summary>
    public float Away { get; set; }

    /// <summary>Whether anything of a kind has taken a part of an area.</summary>
    public static bool IsAnyIn(Rect area, OverBattle kind)
    {
        foreach (var place in s_taken)
        {
            if (place.Kind == kind && place.Area.Overlaps(area))
                return true;
        }
        return false;
    }

    /// <summary>Takes an area, or another one than before. It stays taken until <see cref="Leave"/> is called.</summary>
    public void Take(Rect area)
    {
        Area = area;
        if (!s_taken.Contains(this))
            s_taken.Add(this);
    }

    public void Leave() => s_taken.Remove(this);

    /// <summary>Whether nothing more important has taken a part of an area.</summary>
    public bool IsFree(Rect area)
    {
        var isFirst = false;
        foreach (var other in s_taken)
        {
            if (other == this)
                isFirst = true;
            else if (Overlap(other.Area, area) && (other.Kind < Kind || (other.Kind == Kind
                && (other.Away < Away || (other.Away == Away && !isFirst)))))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Moves an area out of the places of more important kinds, by the shorter way towards the middle of the screen.
    /// </summary>
    public Rect FindFree(Rect area) => Move(area, static (area, taken) =>
    {
        var x = area.Centre.X < Window.Width / 2f ? taken.MaxX - area.X : taken.X - area.MaxX;
        var y = area.Centre.Y < Window.Height / 2f ? taken.MaxY - area.Y : taken.Y - area.MaxY;
        return MathF.Abs(x) < MathF.Abs(y) ? area with { X = area.X + x } : area with { Y = area.Y + y };
    });

    /// <summary>
    /// Moves an area out of the places of more important kinds, but only up or down, because what is shown there points at
    /// something below.
    /// </summary>
    public Rect FindFreeInColumn(Rect area) => Move(area, static (area, taken) =>
    {
        var below = taken.Y - area.Height;
        var isBelow = taken.MaxY + area.Height > Window.Height || (below >= 0 && area.Centre.Y < taken.Centre.Y);
        return area with { Y = isBelow ? below : taken.MaxY };
    });

    private Rect Move(Rect area, Func<Rect, Rect, Rect> leave)
    {
        for (var pass = 0; pass < k_passes; pass++)
        {
            var before = area;
            foreach (var other in s_taken)
            {
                if (other.Kind < Kind && Overlap(other.Area, area))
                    area = leave(area, other.Area);
            }
            if (area == before)
                break;
        }
        return area;
    }

    private static bool Overlap(Rect one, Rect other) =>
        one.X < other.MaxX - k_hair && other.X < one.MaxX - k_hair && one.Y < other.MaxY - k_hair && other.Y < one.MaxY - k_hair;
}
