using Ironvale.Engine.Tweening;

namespace Ironvale.UI.Widgets;

/// <summary>Turns its object, such as the rays of light behind a reward, continuously about the z axis.</summary>
public sealed class TurningLight : Component
{
    private const float k_turnSeconds = 8;

    protected override void OnEnabled() =>
        Tween.Of(this).TurnBy(Object, new Vector3(0, 0, 360), k_turnSeconds, Ease.Linear).Loop().Play();

    protected override void OnDisabled()
    {
        Tween.StopAll(this);
        Object.LocalRotation = Quaternion.Identity;
    }
}
