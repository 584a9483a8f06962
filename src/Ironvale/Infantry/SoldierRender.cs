using Ironvale.Combat.Rendering;
using Ironvale.Engine.Animation;

namespace Ironvale.Infantry;

/// <summary>
/// Passes on the animation events of a soldier's model. The component belongs on the model's top object, beside the animator.
/// </summary>
public sealed partial class SoldierRender : BaseRender
{
    /// <summary>Raised when a thrown weapon leaves the hand.</summary>
    public event Action? onFireInAnimation;

    /// <summary>Raised in every frame in which the animator runs. Listeners may move the soldier then.</summary>
    public event Action? onAnimatorMove;

    /// <summary>The method that the throwing animation names in its event.</summary>
    public void OnFireInAnimation() => onFireInAnimation?.Invoke();

    protected override void OnCreated() => Object.Get<Animator>()?.Posed.Add(() => onAnimatorMove?.Invoke());
}
