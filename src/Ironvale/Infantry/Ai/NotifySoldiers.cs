using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Has the soldier call his group, whose <see cref="Combat.Ai.UndeAttack"/> hears it. Don't answer such a call with another one:
/// they would alert each other for ever.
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
