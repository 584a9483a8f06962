namespace Ironvale.Engine.UI;

public sealed class Button : Widget
{
    /// <summary>Raised by a click, a touch, a key or a gamepad.</summary>
    public Signal Clicked { get; } = new();

    /// <summary>
    /// Labels with dark text on a bright button. When the button's background fades and looks dark, because the button is
    /// disabled, they become light.
    /// </summary>
    public Label[] DarkLetters { get; set; } = [];

    /// <summary>
    /// The content of a disabled button fades less than the button, because it may explain why it is disabled.
    /// </summary>
    internal override float ContentOpacity => 1 - (1 - Opacity) * 0.4f;

    protected internal override void OnLateFrame()
    {
        base.OnLateFrame();
        foreach (var letters in DarkLetters)
            letters.Color = Interactable ? Theme.DarkText : Theme.Text;
    }

    protected override void OnClicked(UiEvent happened) => Clicked.Raise();

    protected override void OnSubmitted(UiEvent happened) => Clicked.Raise();
}
