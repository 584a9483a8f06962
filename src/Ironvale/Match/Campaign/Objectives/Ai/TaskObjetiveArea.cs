using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Activates a stage, which is one of the parts that a level goes through. Succeeds when all enabled objectives of the stage are
/// achieved.
/// </summary>
public sealed class TaskObjetiveArea : ObjetiveAreaTask
{
    private ObjetiveArea? m_ObjetiveArea;

    protected override void OnStart()
    {
        m_ObjetiveArea = FindArea();
        m_ObjetiveArea?.Object.Active = true;
    }

    protected override TaskResult OnTick()
    {
        if (m_ObjetiveArea.Alive() is not { } area)
            return TaskResult.Failure;
        foreach (var objective in area.objectives)
        {
            if (objective.Enabled && objective.lockState != LockState.NewlyUnlocked)
                return TaskResult.Running;
        }
        return TaskResult.Success;
    }
}
