using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>Whether an enemy is near and behind the unit, where he drives over what it drops.</summary>
public sealed class IsBehind : ConditionTask
{
    /// <summary>Degrees to each side of straight behind.</summary>
    private const float k_Angle = 60;

    public Shared<SceneObject>? Enemy;

    /// <summary>Metres.</summary>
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
