using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// A picture with a text, such as the number of unread news. Either can be missing. The picture can shake regularly to attract
/// attention.
/// </summary>
public sealed class bbIcon : Component
{
    private const float k_restSeconds = 7;
    private const float k_shakeSeconds = 0.5f;

    private bool m_ShakeImage;
    private Tween? m_Sequence;

    public Label? m_Text { get; set; }

    public Image rawImage { get; set; } = null!;

    public Texture? texture
    {
        get => rawImage.Texture;
        set
        {
            rawImage.Texture = value;
            rawImage.Object.Active = value is not null;
        }
    }

    /// <summary>The text. If it is empty, its parent object is hidden.</summary>
    public string text
    {
        get => m_Text?.Text ?? "";
        set
        {
            m_Text?.Text = value;
            m_Text?.Object.Parent!.Active = value.Length > 0;
        }
    }

    public Color color { get => m_Text!.Color; set => m_Text!.Color = value; }

    public bool shakeImage
    {
        get => m_ShakeImage;
        set
        {
            if (m_ShakeImage == value)
                return;
            m_ShakeImage = value;
            if (value)
                EnableAnimation();
            else
                DisableAnimation();
        }
    }

    public void EnableAnimation()
    {
        if (m_ShakeImage)
            (m_Sequence ??= Tween.Of(this).Wait(k_restSeconds).ShakeScale(rawImage.Object, 1, k_shakeSeconds).Loop()).Play();
    }

    /// <summary>Pauses the shaking, or stops it if <see cref="shakeImage"/> is off.</summary>
    public void DisableAnimation()
    {
        if (m_ShakeImage)
            m_Sequence?.Pause();
        else
            m_Sequence?.Stop();
    }

    protected override void OnEnabled() => EnableAnimation();

    protected override void OnDisabled() => DisableAnimation();
}
