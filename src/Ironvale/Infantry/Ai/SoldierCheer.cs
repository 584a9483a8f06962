using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>Plays a cheer, laugh or song of the soldier, whose movement and animation go on.</summary>
public sealed class SoldierCheer : SoldierTask
{
    protected override TaskResult OnTick()
    {
        Soldier?.PlaySoundCelebrate();
        return TaskResult.Success;
    }
}
