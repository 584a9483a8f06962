namespace Ironvale.Engine.UI;

/// <summary>A component that hears what happens to its object, and to objects below it when they don't take it.</summary>
public interface IUiListener
{
    void Hear(UiEvent happened);
}
