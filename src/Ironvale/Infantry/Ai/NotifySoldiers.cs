using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Makes the soldier alert the others of its group. The <see cref="Combat.Ai.UndeAttack"/> tasks in their behaviour trees notice
/// the alert. A behaviour tree must not answer such an alert with another one, or the soldiers would alert each other for ever.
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
