namespace Ironvale.Engine.UI;

public sealed class Button : Widget
{
    /// <summary>Raised by a click, a finger's tap, a key or a pad.</summary>
    public Signal Clicked { get; } = new();

    protected override void OnClicked(UiEvent happened) => Clicked.Raise();

    protected override void OnSubmitted(UiEvent happened) => Clicked.Raise();
}
