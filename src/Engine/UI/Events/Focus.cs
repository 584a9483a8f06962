namespace Ironvale.Engine.UI;

/// <summary>The object that receives the input of keys and gamepads.</summary>
public static class Focus
{
    private static SceneObject? current;

    static Focus() => GameLoop.Resetting += static () =>
    {
        current = null;
        IsCovered = null;
    };

    /// <summary>
    /// Tells whether something lies over an object, so that keys and gamepads can't reach it. Null if nothing ever does.
    /// </summary>
    public static Predicate<SceneObject>? IsCovered { get; set; }

    /// <summary>The focused object, or null. A hidden object keeps the focus; a destroyed one doesn't.</summary>
    public static SceneObject? Current => current.Alive();

    /// <summary>
    /// Gives the focus to an object, or removes it if <paramref name="to"/> is null or is covered or belongs to a
    /// <see cref="UiGroup"/> that takes no focus. First the old object is notified, then the new one. Nothing happens if the
    /// object already has the focus.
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
        // A listener may have given the focus to another object.
        if (Current != old && Current is not null)
            return;
        current = to;
        if (to is null)
            return;
        // The player sees what the pointer presses. Anything else that gets the focus may have been scrolled away.
        if (cause?.Module is not PointerModule && to.Get<UiRect>() is { } rect)
            to.GetInAncestors<ScrollView>()?.GlideTo(rect);
        UiInputModule.TellOnly(to, new UiEvent(UiEventKind.Select, cause?.Module) { Position = cause?.Position ?? default });
    }

    /// <summary>Whether an object isn't covered, and no <see cref="UiGroup"/> keeps the focus away from it.</summary>
    internal static bool MayHave(SceneObject? one)
    {
        if (one is not null && IsCovered?.Invoke(one) == true)
            return false;
        for (var above = one; above is not null; above = above.Parent)
        {
            if (above.Get<UiGroup>() is { TakesFocus: false })
                return false;
        }
        return true;
    }

    /// <summary>Sends a direction to the focused object, as a gamepad does.</summary>
    public static void Move(Direction direction, UiInputModule? module = null)
    {
        if (Current is { ActiveInTree: true } focused)
            UiInputModule.TellOnly(focused, new UiEvent(UiEventKind.Move, module) { Direction = direction });
    }

    /// <summary>Submits the focused object, as the Enter key or a gamepad's main button does.</summary>
    public static void Submit(UiInputModule? module = null)
    {
        if (Current is { ActiveInTree: true } focused)
            UiInputModule.TellOnly(focused, new UiEvent(UiEventKind.Submit, module));
    }
}
