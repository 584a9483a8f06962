/*
 * Hear turns presses, releases, hovering and submits into signals, raised while the event is being
 * delivered, and ignores other kinds.
 */
namespace Ironvale.Engine.UI;

/// <summary>Raises signals for the events of its object, so that no component has to be written for them.</summary>
public sealed class UiSignals : Component, IUiListener
{
    public Signal Pressed { get; } = new();
    public Signal Released { get; } = new();
    public Signal Entered { get; } = new();
    public Signal Exited { get; } = new();
    public Signal Submitted { get; } = new();

    public void Hear(UiEvent happened)
    {
        switch (happened.Kind)
        {
            case UiEventKind.Press:
                // Release goes only to the object that took the press, so Released depends on
                // this; ancestors then don't hear the press.
                happened.Take();
                Pressed.Raise();
                break;
            case UiEventKind.Release:
                Released.Raise();
                break;
            case UiEventKind.Enter:
                Entered.Raise();
                break;
            case UiEventKind.Exit:
                Exited.Raise();
                break;
            // Focus.Submit tells the focused object alone, so this needs no Take.
            case UiEventKind.Submit:
                Submitted.Raise();
                break;
        }
    }
}
