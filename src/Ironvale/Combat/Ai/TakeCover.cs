using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Moves the unit to a place that scenery hides from the enemy. Fails when a few random attempts find none near enough.
/// </summary>
public sealed class TakeCover : NavigationTask
{
    private const int k_Attempts = 12;
    private static readonly Vector3 k_HullHeight = new(0, 1, 0);

    public Shared<SceneObject>? Enemy;

    /// <summary>The greatest distance of the place from the unit, in metres.</summary>
    public Shared<float> MaxDistance = 25;

    private readonly NavigationPath m_path = new();
    private bool m_found;

    protected override void OnStart()
    {
        base.OnStart();
        m_found = false;
        if (!CanMove || Enemy?.Value.Alive() is not { } enemy)
            return;
        var best = float.PositiveInfinity;
        for (var i = 0; i < k_Attempts; i++)
        {
            var place = Vector3.Zero;
            if (!KVONavMeshUtil.GetRandomPosition(3, MaxDistance.Value, Object.Position, ref place, m_path)
                // A tank doesn't fit everywhere where soldiers can walk.
                || !NavigationMesh.Current.FindNearest(place, 1, out place, Agent!.Radius)
                || Vector3.Distance(place, Object.Position) >= best || !IsHidden(place, enemy))
                continue;
            best = Vector3.Distance(place, Object.Position);
            m_found = true;
            GoTo(place);
        }
    }

    protected override TaskResult OnTick() =>
        !m_found || !CanMove ? TaskResult.Failure : HasArrived() ? TaskResult.Success : TaskResult.Running;

    private static bool IsHidden(Vector3 place, SceneObject enemy) =>
        Probe.IsBlocked(enemy.Position + k_HullHeight, place + k_HullHeight, GameLayers.Scenery);
}
