using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>Whether this tank and one other are the only living tanks of players and bots.</summary>
public sealed class LastTwo : ConditionTask
{
    /// <summary>Receives the other tank, or null.</summary>
    public Shared<SceneObject>? Other;

    protected override TaskResult OnTick()
    {
        var other = FindOther();
        Other?.Value = other!;
        return other is null ? TaskResult.Failure : TaskResult.Success;
    }

    private SceneObject? FindOther()
    {
        SceneObject? other = null;
        var count = 0;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (!tank.IsAlive)
                continue;
            count++;
            if (tank.m_Instance != Object)
                other = tank.m_Instance;
        }
        return count == 2 && GameManager.FindTankByInstance(Object) is not null ? other : null;
    }
}
