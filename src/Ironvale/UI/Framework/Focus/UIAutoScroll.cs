using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Stands on an item of a list: scrolls the list until the item is in view when it gets the focus.</summary>
public sealed class UIAutoScroll : Component, IUiListener
{
    /// <summary>Seconds.</summary>
    public float m_scrollSpeed { get; set; } = 0.3f;

    /// <summary>Whether a focus that keys or pads moved counts.</summary>
    public bool m_OrigemJoystick { get; set; } = true;

    /// <summary>Whether one that came by touch does.</summary>
    public bool m_OrigemTouch { get; set; } = true;

    /// <summary>For lists whose items stand above the bottom of the content.</summary>
    public bool m_AlingBottom { get; set; }

    /// <summary>By default the one around the item.</summary>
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

    // The direct child of the content that is the selected object or holds it.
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
