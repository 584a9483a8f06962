namespace Ironvale.UI.Framework;

/// <summary>
/// Which of the boxes that can lie over all panels covers the others: each covers those before it. Any may be missing.
/// </summary>
internal static class BoxOrder
{
    /// <summary>The most important box that is open, or null.</summary>
    public static SceneObject? Top(params ReadOnlySpan<Component?> boxes)
    {
        for (var i = boxes.Length - 1; i >= 0; i--)
        {
            if (boxes[i] is { Object.Active: true } open)
                return open.Object;
        }
        return null;
    }

    /// <summary>Lays the open boxes over everything else. False when there are none.</summary>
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
