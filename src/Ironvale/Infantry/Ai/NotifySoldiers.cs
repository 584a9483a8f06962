using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Makes the soldier alert its group, whose <see cref="Combat.Ai.UndeAttack"/> tasks notice it. A behaviour tree must not answer
/// such an alert with another one, or the soldiers would alert each other for ever.
/// </summary>
public sealed class NotifySoldiers : SoldierTask
{
    protected override TaskResult OnTick()
    {
        if (Soldier is not { } soldier)
            return TaskResult.Failure;
        soldier.NotifyOthersSoldiers();
        return TaskResult.Success;
    }
}
