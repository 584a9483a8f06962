using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether the unit has less health than its enemy.</summary>
public sealed class HealtLessThanEnemy : ConditionTask
{
    public Shared<SceneObject>? Enemy;

    protected override TaskResult OnTick() =>
        Object.Get<IHealth>()?.currentHealth < Enemy?.Value.Alive()?.Get<IHealth>()?.currentHealth
            ? TaskResult.Success
            : TaskResult.Failure;
}
