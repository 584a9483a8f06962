using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Foundation;

/// <summary>Scrolls smoothly until a selected entry is in view.</summary>
public static class ScrollExtensions
{
    public static void UpdateVerticalScrollPosition(this ScrollView view, UiRect selected, float seconds)
    {
        var content = view.Content!.RectTransformToScreenSpace();
        var entry = selected.RectTransformToScreenSpace();
        var top = entry.Y - content.Y;
        var margin = top / content.Height > 0.5f ? entry.Height : -entry.Height;
        view.ScrollUpDown(1 - (top + margin) / content.Height, seconds);
    }

    /// <summary>Scrolls to an entry whose position is measured from the bottom of the content.</summary>
    public static void UpdateVerticalScrollPositionBottomAling(this ScrollView view, UiRect selected, float seconds) =>
        view.ScrollUpDown(Share(selected.AnchoredPosition.Y, selected.Height, view.Content!.Height), seconds);

    public static void UpdateHorizontalScrollPosition(this ScrollView view, UiRect selected, float seconds) =>
        Tween.Of(view)
            .To(() => view.HorizontalPosition, position => view.HorizontalPosition = position,
                Share(selected.AnchoredPosition.X, selected.Width, view.Content!.Width), seconds)
            .Play();

    private static void ScrollUpDown(this ScrollView view, float to, float seconds) =>
        Tween.Of(view).To(() => view.VerticalPosition, position => view.VerticalPosition = position, to, seconds).Play();

    // The position of a scroll bar that shows the entry: 0 for an entry at the left end or the bottom, 1 for one at the right end
    // or the top.
    private static float Share(float position, float entry, float content) =>
        position <= entry ? 0 : position > content - entry ? 1 : position / content;
}
