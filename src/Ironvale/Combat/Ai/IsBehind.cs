using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether an enemy is close behind the unit, where it would drive over a mine that the unit drops.</summary>
public sealed class IsBehind : ConditionTask
{
    /// <summary>Degrees to each side of the direction straight back.</summary>
    private const float k_Angle = 60;

    public Shared<SceneObject>? Enemy;

    /// <summary>The greatest distance of the enemy in metres.</summary>
    public Shared<float> viewDistance = 20;

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy)
            return TaskResult.Failure;
        var way = enemy.Position - Object.Position;
        return way.Length() <= viewDistance.Value && Rotations.Angle(way, -Object.Forward) <= k_Angle
            ? TaskResult.Success
            : TaskResult.Failure;
    }
}
