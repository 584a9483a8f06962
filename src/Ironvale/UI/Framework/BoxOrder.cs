namespace Ironvale.UI.Framework;

/// <summary>
/// Handles the dialog boxes that can lie over all panels. The caller lists them from the lowest to the topmost; boxes may be
/// null.
/// </summary>
internal static class BoxOrder
{
    /// <summary>Returns the topmost open box; null if none is open.</summary>
    public static SceneObject? Top(params ReadOnlySpan<Component?> boxes)
    {
        for (var i = boxes.Length - 1; i >= 0; i--)
        {
            if (boxes[i] is { Object.Active: true } open)
                return open.Object;
        }
        return null;
    }

    /// <summary>Draws the open boxes above everything else. Returns false if none is open.</summary>
    public static bool Raise(params ReadOnlySpan<Component?> boxes)
    {
        foreach (var box in boxes)
        {
            if (box is { Object.Active: true })
                box.Object.SiblingIndex = int.MaxValue;
        }
        return Top(boxes) is not null;
    }
}
