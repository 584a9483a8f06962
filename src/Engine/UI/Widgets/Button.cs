namespace Ironvale.Engine.UI;

public sealed class Button : Widget
{
    /// <summary>Raised by a click, a finger's tap, a key or a pad.</summary>
    public Signal Clicked { get; } = new();

    /// <summary>Dark ones on a bright ground. While the button is switched off its ground pales, and they are light.</summary>
    public Label[] DarkLetters { get; set; } = [];

    /// <summary>They may say why it is switched off.</summary>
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
