using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Foundation;

public static class FadeGroupExtensions
{
    private const float Dimmest = 80 / 255f;

    /// <summary>
    /// Dims the group and brings it back, and calls the callback when it is dimmest: the moment to change what it shows.
    /// The sequence is built in the first call, with that call's callback, and played again in later ones.
    /// </summary>
    public static void playAnimation(this UiGroup group, ref Tween? sequence, Action callback)
    {
        sequence ??= Tween.Of(group)
            .To(() => group.Alpha, alpha => group.Alpha = alpha, Dimmest, 0.3f)
            .Call(callback)
            .To(() => group.Alpha, alpha => group.Alpha = alpha, 1, 0.3f);
        sequence.Restart();
    }
}
