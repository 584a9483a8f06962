namespace Ironvale.Engine.UI;

/// <summary>Tells listeners what happens to its object, for those who don't want to write a component of their own.</summary>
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
            case UiEventKind.Submit:
                Submitted.Raise();
                break;
        }
    }
}
