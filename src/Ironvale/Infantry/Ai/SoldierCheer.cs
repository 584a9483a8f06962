using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Makes the soldier cheer, laugh or sing, without interrupting anything else.</summary>
public sealed class SoldierCheer : SoldierTask
{
    protected override TaskResult OnTick()
    {
        Soldier?.PlaySoundCelebrate();
        return TaskResult.Success;
    }
}
