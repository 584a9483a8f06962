namespace Ironvale.Engine.UI;

/// <summary>A switch that is on or off, with a mark that is visible while it is on.</summary>
public sealed class Toggle : Widget
{
    private bool isOn;
    private float onShown;

    /// <summary>Raised with the new state, whether the player or code has changed it.</summary>
    public Signal<bool> Changed { get; } = new();

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            Changed.Raise(value);
        }
    }

    /// <summary>The graphic that is visible only while the toggle is on.</summary>
    public Graphic? Mark { get; set; }

    /// <summary>
    /// The styles of the toggle's panel while the toggle is off and on. If either is null, the panel keeps its own style.
    /// </summary>
    public PanelStyle? OffStyle { get; set; }

    public PanelStyle? OnStyle { get; set; }

    protected internal override void OnLateFrame()
    {
        Approach(ref onShown, isOn ? 1 : 0);
        base.OnLateFrame();
        if (Mark is { } mark)
            mark.Fade = onShown;
        if (TargetGraphic is Panel panel && (OffStyle, OnStyle) is ({ } off, { } on))
            panel.Style = PanelStyle.Blend(off, on, onShown);
    }

    protected override void OnClicked(UiEvent happened) => IsOn = !IsOn;

    protected override void OnSubmitted(UiEvent happened) => IsOn = !IsOn;
}
