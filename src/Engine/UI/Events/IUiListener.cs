namespace Ironvale.Engine.UI;

/// <summary>
/// Implemented by components that receive events of their object, and of objects below it that haven't taken the event.
/// </summary>
public interface IUiListener
{
    void Hear(UiEvent happened);
}
