using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Infantry;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Whether the unit's gun can hit an enemy from here. With <see cref="ForFire"/> off, whether the enemy is within a distance.
/// </summary>
public sealed class TargetInRange : ConditionTask
{
    private const float k_ViewBeyondReach = 10;

    /// <summary>The reach of bare hands in metres.</summary>
    private const float k_ArmsLength = 1.5f;

    public Shared<SceneObject>? Enemy;

    /// <summary>
    /// The object from which the distance is measured if <see cref="ForFire"/> is off; null for the unit itself.
    /// </summary>
    public Shared<SceneObject>? ObjectReference;

    public Shared<bool> ForFire = true;

    /// <summary>The distance in metres if <see cref="ForFire"/> is off.</summary>
    public Shared<float> viewDistance = 30;

    /// <summary>Receives the range of the gun, or of bare hands, in metres.</summary>
    public Shared<float>? StoreMaxDistanceAttack;

    public Shared<Vector3> targetOffset = Vector3.Zero;

    /// <summary>Layers that don't block the view from the muzzle to the enemy.</summary>
    public int ignoreLayerMask = 1 << GameLayers.IgnoreRaycast;

    private Shooting? m_Shooting;

    protected override void OnStart()
    {
        m_Shooting = Object.Get<AutoFire>()?.shooting ?? Object.GetInTree<Shooting>();
        if (Object.Get<Soldier>() is { soldierDefinition.bodyAttack: true })
            StoreMaxDistanceAttack?.Value = k_ArmsLength;
    }

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy)
            return TaskResult.Failure;
        return (ForFire.Value ? CanHit(enemy) : IsNear(enemy)) ? TaskResult.Success : TaskResult.Failure;
    }

    private bool IsNear(SceneObject enemy)
    {
        var from = ObjectReference?.Value.Alive() ?? Object;
        return Vector3.DistanceSquared(from.Position, enemy.Position) <= viewDistance.Value * viewDistance.Value;
    }

    private bool CanHit(SceneObject enemy)
    {
        if (!m_Shooting.IsAlive())
            return false;
        var reaches = m_Shooting.TargetInRange(enemy.Position, out var reach);
        StoreMaxDistanceAttack?.Value = reach;
        // Tests whether the unit, not its gun, sees the enemy from the muzzle. A mounted missile is an object of its own, so
        // its launcher would block its view.
        return reaches && m_Shooting.lineOfFire.IsFree(enemy) && m_Shooting.GetFireTransform() is { } muzzle && Senses.CanSee(
            Object, Object.ToLocal(muzzle.Position), 360, reach + k_ViewBeyondReach, enemy, targetOffset.Value, ignoreLayerMask);
    }
}
