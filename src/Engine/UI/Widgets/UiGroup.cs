namespace Ironvale.Engine.UI;

/// <summary>Fades and switches everything below its object together. Nested groups combine.</summary>
public sealed class UiGroup : Component
{
    /// <summary>
    /// From 0 to 1. What can't be seen is still there for the pointer, unless <see cref="TakesPointer"/> is off.
    /// </summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the pointer meets anything below; otherwise it goes through to what lies behind.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>
    /// Whether anything below can have the focus. Off where keys and pads belong to a game that is played meanwhile: there the
    /// pointer still clicks.
    /// </summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>Whether the widgets below can be used.</summary>
    public bool Interactable { get; set; } = true;
}
