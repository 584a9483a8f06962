namespace Ironvale.Engine.Navigation;

internal sealed partial class PathFinder
{
    /// <summary>
    /// Finds the shortest line through the borders between the regions that the path crosses. Seen from the last turn, each
    /// border narrows the opening through which a straight line can go on. Where the opening closes, the line has another turn.
    /// </summary>
    private void Pull(Place from, Place to, List<Place> turns)
    {
        turns.Add(from);
        var tip = from.Flat;
        var left = from.Flat;
        var right = from.Flat;
        var leftBorder = -1;
        var rightBorder = -1;
        for (var i = 0; i <= passage.Count; i++)
        {
            var (nextLeft, nextRight) = i < passage.Count ? (passage[i].Left, passage[i].Right) : (to.Flat, to.Flat);
            if (IsLeft(tip, right, nextRight))
            {
                if (tip == right || !IsLeft(tip, left, nextRight))
                {
                    right = nextRight;
                    rightBorder = i;
                }
                else
                {
                    tip = left;
                    right = left;
                    i = leftBorder;
                    rightBorder = leftBorder;
                    turns.Add(graph.PlaceIn(passage[i].To, tip));
                    continue;
                }
            }
            if (IsLeft(tip, nextLeft, left))
            {
                if (tip == left || rightBorder == passage.Count || !IsLeft(tip, nextLeft, right))
                {
                    left = nextLeft;
                    leftBorder = i;
                }
                else
                {
                    tip = right;
                    left = right;
                    i = rightBorder;
                    leftBorder = rightBorder;
                    turns.Add(graph.PlaceIn(passage[i].To, tip));
                }
            }
        }
        turns.Add(to);
    }

    /// <summary>Removes unnecessary turns. They occur because another sequence of regions may have been shorter.</summary>
    private void Shorten(List<Place> turns, int areas)
    {
        for (var i = 1; i + 1 < turns.Count;)
        {
            if (graph.Sees(turns[i - 1], turns[i + 1], areas))
                turns.RemoveAt(i);
            else
                i++;
        }
    }

    /// <summary>
    /// Whether the second point is to the left of the first, or in line with it, as seen from <paramref name="from"/>.
    /// </summary>
    private static bool IsLeft(Vector2 from, Vector2 first, Vector2 second) =>
        (first.X - from.X) * (second.Y - from.Y) - (first.Y - from.Y) * (second.X - from.X) >= 0;
}
