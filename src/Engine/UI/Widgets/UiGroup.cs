namespace Ironvale.Engine.UI;

/// <summary>Sets opacity and interaction for its object and everything below it. Nested groups are combined.</summary>
public sealed class UiGroup : Component
{
    /// <summary>
    /// The opacity from 0 to 1. Invisible objects still receive the pointer, unless <see cref="TakesPointer"/> is false.
    /// </summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether these objects can be hit by the pointer. If false, those behind them are hit.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>
    /// Whether these objects can have the focus. Set it to false while keys and gamepads control the game; the pointer still
    /// works.
    /// </summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>Whether the widgets among these objects can be used.</summary>
    public bool Interactable { get; set; } = true;
}
