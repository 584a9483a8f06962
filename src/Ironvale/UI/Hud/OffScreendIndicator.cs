namespace Ironvale.UI.Hud;

/// <summary>An arrow at the edge of the screen that points at a tank or a goal beyond it.</summary>
public sealed class OffScreendIndicator : Component
{
    /// <summary>A picture on the arrow that stays upright.</summary>
    public SceneObject? miniTankIndicator { get; set; }
}
