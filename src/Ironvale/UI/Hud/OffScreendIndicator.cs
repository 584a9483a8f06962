using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>An arrow at the edge of the screen that points at a tank or a goal outside.</summary>
public sealed class OffScreendIndicator : Component
{
    /// <summary>The picture on the arrow. It stays upright.</summary>
    public SceneObject? miniTankIndicator { get; set; }

    /// <summary>The pointed end of the arrow.</summary>
    public Image Tip { get; set; } = null!;

    /// <summary>Shows only the pointed end, without the disc and its picture, so that many arrows don't fill the edge.</summary>
    public void ShowDisc(bool isShown)
    {
        Object.Require<Image>().Enabled = isShown;
        miniTankIndicator!.Active = isShown;
    }

    /// <summary>Colours the pointed end and the picture, to tell enemies from the player's side.</summary>
    public void Paint(Color color) => Tip.Color = miniTankIndicator!.Require<Image>().Color = color;
}
