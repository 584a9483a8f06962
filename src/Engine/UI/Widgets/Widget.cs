namespace Ironvale.Engine.UI;

/// <summary>
/// The base class of controls that the player can point at, focus and use. Derived classes override the methods for the events
/// that they handle. Pressing a widget gives it the focus, unless its navigation has the mode None; the click follows when the
/// pointer is released over it.
/// </summary>
public partial class Widget : Component, IUiListener
{
    internal static readonly List<Widget> Shown = [];

    private UiRect? rect;

    public UiRect Rect => rect ??= Object.Require<UiRect>();

    /// <summary>Whether the widget itself is enabled. <see cref="IsInteractable"/> also considers its groups.</summary>
    public bool Interactable { get; set; } = true;

    public Navigation Navigation { get; set; } = new(NavigationMode.Automatic);

    /// <summary>
    /// Whether the widget can be used now. False if it is disabled or hidden, or if a <see cref="UiGroup"/> above it forbids it.
    /// </summary>
    public bool IsInteractable
    {
        get
        {
            if (!Interactable || !IsRunning)
                return false;
            for (var o = Object; o is not null; o = o.Parent)
            {
                if (o.Get<UiGroup>() is { IsRunning: true, Interactable: false })
                    return false;
            }
            return true;
        }
    }

    public bool IsHovered { get; private set; }

    public bool IsPressed { get; private set; }

    public bool IsFocused => Focus.Current == Object;

    /// <summary>Uses the widget as a gamepad does. Other listeners on its object aren't notified.</summary>
    public void Submit() => Submit(new UiEvent(UiEventKind.Submit));

    void IUiListener.Hear(UiEvent happened)
    {
        switch (happened.Kind)
        {
            case UiEventKind.Enter:
                IsHovered = true;
                break;
            case UiEventKind.Exit:
                IsHovered = false;
                break;
            case UiEventKind.Press:
                happened.Take();
                IsPressed = IsInteractable;
                if (IsPressed)
                    OnPressed(happened);
                break;
            case UiEventKind.Release:
                IsPressed = false;
                break;
            case UiEventKind.Click:
                happened.Take();
                if (IsInteractable)
                    OnClicked(happened);
                break;
            case UiEventKind.Drag:
                if (IsPressed)
                    OnDragged(happened);
                break;
            case UiEventKind.Select:
                OnSelected(happened);
                break;
            case UiEventKind.Deselect:
                OnDeselected(happened);
                break;
            case UiEventKind.Move:
                OnMoved(happened);
                break;
            case UiEventKind.Submit:
                Submit(happened);
                break;
            case UiEventKind.Cancel:
                OnCancelled(happened);
                break;
        }
    }

    protected internal override void OnEnabled() => Shown.Add(this);

    protected internal override void OnDisabled()
    {
        Shown.Remove(this);
        IsHovered = false;
        IsPressed = false;
        wasShown = false;
    }

    /// <summary>Called when the widget has been given the focus.</summary>
    protected virtual void OnSelected(UiEvent happened) { }

    protected virtual void OnDeselected(UiEvent happened) { }

    protected virtual void OnPressed(UiEvent happened) { }

    /// <summary>
    /// Called when the pointer moves while it is pressed on the widget. Take the event to keep it from a scroll view
    /// around the widget.
    /// </summary>
    protected virtual void OnDragged(UiEvent happened) { }

    protected virtual void OnClicked(UiEvent happened) { }

    /// <summary>Called when the widget was used with a key or gamepad.</summary>
    protected virtual void OnSubmitted(UiEvent happened) { }

    protected virtual void OnCancelled(UiEvent happened) { }

    /// <summary>Called when the player presses a direction. The base method moves the focus.</summary>
    protected virtual void OnMoved(UiEvent happened)
    {
        if (Navigation.Find(this, happened.Direction) is { IsRunning: true } next)
            Focus.Set(next.Object, happened);
    }

    private void Submit(UiEvent happened)
    {
        if (!IsInteractable)
            return;
        pressShown = 1;
        OnSubmitted(happened);
    }
}
