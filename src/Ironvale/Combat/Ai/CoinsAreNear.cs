using Ironvale.Combat.Items;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether there are coins near the unit that no player has taken yet.</summary>
public sealed class CoinsAreNear : ConditionTask
{
    /// <summary>The greatest distance in metres.</summary>
    public Shared<float> ViewDistance = 20;

    protected override TaskResult OnTick() =>
        CoinParty.FindCoin(Object.Position, ViewDistance.Value) is null ? TaskResult.Failure : TaskResult.Success;
}
