using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Foundation;

public static class FadeGroupExtensions
{
    private const float Dimmest = 80 / 255f;

    /// <summary>
    /// Dims the group, calls the callback when it is dimmest, which is the moment to change what the group shows, and brightens
    /// it again. The first call builds the sequence with its callback; later calls play the same sequence again.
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
