namespace Ironvale.Engine.UI;

/// <summary>Is on or off, and shows a mark while it is on.</summary>
public sealed class Toggle : Widget
{
    [Authored] private bool isOn;
    private float onShown;

    /// <summary>Raised with the new state, whoever changed it.</summary>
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

    /// <summary>Seen only while it is on.</summary>
    public Graphic? Mark { get; set; }

    /// <summary>What a panel as target looks like while it is off and on; without both, it stays as it is.</summary>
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
