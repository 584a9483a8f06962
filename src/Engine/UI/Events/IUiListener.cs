namespace Ironvale.Engine.UI;

/// <summary>
/// Implemented by components that receive the player's actions on their object. Presses, clicks, drags, turns of the wheel and
/// cancelling reach them also from its children at any depth, unless a component there has stopped the event.
/// </summary>
public interface IUiListener
{
    void Hear(UiEvent happened);
}
