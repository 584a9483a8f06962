using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// The icon of an object on a radar or another <see cref="DetectorSystem"/>, a round display of what is around the player.
/// </summary>
public sealed class DetectedIcon(Image image, int layer)
{
    private readonly Color usual = image.Color;

    public Image Image => image;

    /// <summary>The index of the object's kind among the kinds that the display shows.</summary>
    public int indexList => layer;

    /// <summary>The fading animation. It is kept, so that it can be played again.</summary>
    public Tween? sequenceAnime { get; set; }

    public bool InFadeToRemove { get; set; }

    /// <summary>Whether the object is on the player's side. Its icon then has the colour of friends.</summary>
    public bool IsFriend { set => image.Color = (value ? SideMark.Friend : usual).WithAlpha(Alpha); }

    public float Alpha { get => image.Color.A; set => image.Color = image.Color.WithAlpha(value); }
}
