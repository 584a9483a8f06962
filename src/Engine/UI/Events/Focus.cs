namespace Ironvale.Engine.UI;

/// <summary>The one object to which keys and pads speak.</summary>
public static class Focus
{
    private static SceneObject? current;

    static Focus() => GameLoop.Resetting += static () => current = null;

    /// <summary>Null when nothing has the focus. A hidden object keeps it, a destroyed one doesn't.</summary>
    public static SceneObject? Current => current.Alive();

    /// <summary>
    /// Gives the focus to an object or, with null, to none. The old one hears of it first, then the new one, which is
    /// the current one by then. Setting the same one again does nothing.
    /// </summary>
    public static void Set(SceneObject? to, UiEvent? cause = null)
    {
        to = MayHave(to.Alive()) ? to.Alive() : null;
        var old = Current;
        if (to == old)
            return;
        if (old is not null)
            UiInputModule.TellOnly(old, new UiEvent(UiEventKind.Deselect, cause?.Module)
            {
                Position = cause?.Position ?? default,
            });
        // Whoever heard that may have chosen another one.
        if (Current != old && Current is not null)
            return;
        current = to;
        if (to is null)
            return;
        if (cause?.Module is ActionModule && to.Get<UiRect>() is { } rect)
            to.GetInAncestors<ScrollView>()?.GlideTo(rect);
        UiInputModule.TellOnly(to, new UiEvent(UiEventKind.Select, cause?.Module) { Position = cause?.Position ?? default });
    }

    private static bool MayHave(SceneObject? one)
    {
        for (var above = one; above is not null; above = above.Parent)
        {
            if (above.Get<UiGroup>() is { TakesFocus: false })
                return false;
        }
        return true;
    }

    /// <summary>Asks the focused object to go on in a direction, as a pad does.</summary>
    public static void Move(Direction direction, UiInputModule? module = null)
    {
        if (Current is { ActiveInTree: true } focused)
            UiInputModule.TellOnly(focused, new UiEvent(UiEventKind.Move, module) { Direction = direction });
    }

    /// <summary>Presses the focused object, as Enter or a pad's main button does.</summary>
    public static void Submit(UiInputModule? module = null)
    {
        if (Current is { ActiveInTree: true } focused)
            UiInputModule.TellOnly(focused, new UiEvent(UiEventKind.Submit, module));
    }
}
