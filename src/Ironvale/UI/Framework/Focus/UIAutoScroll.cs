using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Scrolls a list until the item on this object is visible, when the item gets the focus.</summary>
public sealed class UIAutoScroll : Component, IUiListener
{
    /// <summary>The seconds that scrolling takes.</summary>
    public float m_scrollSpeed { get; set; } = 0.3f;

    /// <summary>Whether to scroll when keys, a pad or the mouse have moved the focus.</summary>
    public bool m_OrigemJoystick { get; set; } = true;

    /// <summary>Whether to scroll when a touch has moved the focus.</summary>
    public bool m_OrigemTouch { get; set; } = true;

    /// <summary>Whether the positions of the list's entries are measured from the bottom of the content.</summary>
    public bool m_AlingBottom { get; set; }

    /// <summary>The list to scroll; by default the one that contains the item.</summary>
    public ScrollView? m_ScrollRect { get; set; }

    public void Hear(UiEvent happened)
    {
        if (happened.Kind is not (UiEventKind.Select or UiEventKind.Move))
            return;
        if (happened.Device == InputDevices.Touch ? m_OrigemTouch : m_OrigemJoystick)
            StartRoutine(ScrollWhenPlaced());
    }

    private IEnumerator<Wait?> ScrollWhenPlaced()
    {
        yield return null;
        if (Focus.Current is not { } selected || (m_ScrollRect ??= Object.GetInAncestors<ScrollView>()) is not { } view
            || selected.Get<UiRect>() is not { } item || !OutOffView(item, view) || FindEntry(view, selected) is not { } entry)
            yield break;
        MoveScroll(view, entry);
    }

    private void MoveScroll(ScrollView view, UiRect entry)
    {
        if (view.ScrollsUpDown && m_AlingBottom)
            view.UpdateVerticalScrollPositionBottomAling(entry, m_scrollSpeed);
        else if (view.ScrollsUpDown)
            view.UpdateVerticalScrollPosition(entry, m_scrollSpeed);
        if (view.ScrollsSideways)
            view.UpdateHorizontalScrollPosition(entry, m_scrollSpeed);
    }

    private static bool OutOffView(UiRect item, ScrollView view)
    {
        var area = item.ScreenArea;
        var seen = view.Viewport!.ScreenArea;
        return area.X < seen.X || area.Y < seen.Y || area.MaxX > seen.MaxX || area.MaxY > seen.MaxY;
    }

    // Finds the direct child of the content that is the selected object or contains it.
    private static UiRect? FindEntry(ScrollView view, SceneObject selected)
    {
        for (var o = selected; o is not null; o = o.Parent)
        {
            if (o.Parent == view.Content!.Object)
                return o.Get<UiRect>();
        }
        return null;
    }
}
