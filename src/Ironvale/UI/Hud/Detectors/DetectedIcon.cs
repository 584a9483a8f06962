using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>The sign of somebody on a <see cref="DetectorSystem"/>.</summary>
public sealed class DetectedIcon(Image image, int layer)
{
    public Image Image => image;

    /// <summary>Which of the detector's layers it stands for.</summary>
    public int indexList => layer;

    /// <summary>How it fades. It is kept, to be played again.</summary>
    public Tween? sequenceAnime { get; set; }

    public bool InFadeToRemove { get; set; }

    public float Alpha { get => image.Color.A; set => image.Color = image.Color.WithAlpha(value); }
}
