/*
 * Succeeds for a gun whose maximum is endless without looking at its current count; a unit without
 * a gun fails.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether the unit's gun has ammunition left.</summary>
public sealed class HaveAmmo : ConditionTask
{
    private const short k_Endless = -1;

    protected override TaskResult OnTick() =>
        Object.Get<Shooting>() is { } gun && (gun.maxCountAmmo == k_Endless || gun.Networkm_CurrentCountAmmo > 0)
            ? TaskResult.Success
            : TaskResult.Failure;
}
