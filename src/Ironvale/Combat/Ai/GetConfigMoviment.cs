using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Copies the unit's speeds into the variables of its behaviour tree. Also sets a default for the area in which the unit may
/// move, if none is set.
/// </summary>
public sealed class GetConfigMoviment : TreeTask
{
    public Shared<float>? storeSpeed;
    public Shared<float>? storeTurnSpeed;
    public Shared<float>? storeTurretSpeed;

    /// <summary>The area of the world in which the unit may move, seen from above: x and z.</summary>
    public Shared<Rect> MaxBound = default(Rect);

    protected override void OnWake()
    {
        if (Object.Get<ISpeed>() is { } mover)
        {
            var factor = 1 + mover.addOnSpeed;
            storeSpeed?.Value = mover.speed * factor;
            storeTurnSpeed?.Value = mover.turnSpeed * factor;
            storeTurretSpeed?.Value = mover.turretSpeed * factor;
        }
        if (MaxBound.Value == default)
            MaxBound.Value = new Rect(-100, -100, 200, 200);
    }

    protected override TaskResult OnTick() => TaskResult.Success;
}
