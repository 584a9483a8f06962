using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Has the soldier cheer, laugh or sing, whatever he does besides.</summary>
public sealed class SoldierCheer : SoldierTask
{
    protected override TaskResult OnTick()
    {
        Soldier?.PlaySoundCelebrate();
        return TaskResult.Success;
    }
}
