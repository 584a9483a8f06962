using Ironvale.Combat.Rendering;
using Ironvale.Engine.Animation;

namespace Ironvale.Infantry;

/// <summary>Sits on the top object of a soldier's model, beside his animator, and passes on what happens there.</summary>
public sealed partial class SoldierRender : BaseRender
{
    /// <summary>Raised when what he throws leaves his hand.</summary>
    public event Action? onFireInAnimation;

    /// <summary>Raised in every frame when his bones have taken their pose: the moment to move him along.</summary>
    public event Action? onAnimatorMove;

    /// <summary>The throw calls it by its name.</summary>
    public void OnFireInAnimation() => onFireInAnimation?.Invoke();

    protected override void OnCreated() => Object.Get<Animator>()?.Posed.Add(() => onAnimatorMove?.Invoke());
}
