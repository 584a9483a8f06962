using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Covers the screen while the player has to wait, and shows a turning picture.</summary>
public sealed class WaitPanel : Component
{
    private const float k_SecondsPerTurn = 3;

    /// <summary>The picture that turns.</summary>
    public Graphic m_WaintImg { get; set; } = null!;

    protected override void OnEnabled()
    {
        Focus.Set(null);
        Tween.Of(m_WaintImg)
            .TurnBy(m_WaintImg.Object, new Vector3(0, 0, -360), k_SecondsPerTurn, Ease.Linear)
            .OnRealTime()
            .Loop()
            .Play();
    }

    protected override void OnDisabled()
    {
        Tween.StopAll(m_WaintImg);
        m_WaintImg.Object.LocalRotation = Quaternion.Identity;
    }
}
