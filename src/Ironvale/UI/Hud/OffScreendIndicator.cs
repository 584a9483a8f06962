using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>An arrow at the edge of the screen that points at a tank or a goal outside.</summary>
public sealed class OffScreendIndicator : Component
{
    /// <summary>The picture on the arrow. It stays upright.</summary>
    public SceneObject? miniTankIndicator { get; set; }

    /// <summary>The point of the arrow. Its colour tells enemies from the player's side.</summary>
    public Image Tip { get; set; } = null!;
}
