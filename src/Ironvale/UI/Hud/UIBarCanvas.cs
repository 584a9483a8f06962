namespace Ironvale.UI.Hud;

/// <summary>Shows over its object how much is left of something, such as a turret's time.</summary>
public sealed class UIBarCanvas : Component
{
    /// <summary>From 0 to 1.</summary>
    [NotAuthored] public float value { get; set; }

    public Color fullColor { get; set; } = new(0, 1, 0);

    /// <summary>The colour blends from this to the full one.</summary>
    public Color zeroColor { get; set; } = new(1, 0, 0);

    /// <summary>Shows the bar, which is made at the first call.</summary>
    public void Initialize() { }

    public void Hide() { }

    /// <summary>Lets the bar run out over so many seconds.</summary>
    public void CountDownBar(float seconds) { }
}
