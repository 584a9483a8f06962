/*
 * Fails only when the unit has no Shooting component; otherwise the gun is reset and the task
 * succeeds within the same tick.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Refills the unit's gun immediately.</summary>
public sealed class ReloadAmmo : TreeTask
{
    protected override TaskResult OnTick()
    {
        if (Object.Get<Shooting>() is not { } gun)
            return TaskResult.Failure;
        gun.ResetPositionShell();
        return TaskResult.Success;
    }
}
