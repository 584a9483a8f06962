using Ironvale.Combat.Items;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Moves the unit from coin to coin. Fails when no coin is near enough, or when the unit can't move.</summary>
public sealed class SeekCoins : NavigationTask
{
    /// <summary>The greatest distance of a coin in metres.</summary>
    public Shared<float> ViewDistance = 25;

    protected override TaskResult OnTick()
    {
        if (!CanMove || CoinParty.FindCoin(Object.Position, ViewDistance.Value) is not { } coin)
            return TaskResult.Failure;
        GoTo(coin);
        return TaskResult.Running;
    }
}
