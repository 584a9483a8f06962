using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Infantry;

/// <summary>A soldier on foot, driven on the server by its behaviour tree.</summary>
public sealed partial class Soldier : RenderBase, ISpeed
{
    public Vector3 currentSpeed { get; private set; }

    public float addOnSpeed { get; set; }

    public float speed { get; set; }

    public float turnSpeed { get; set; }

    public float turretSpeed { get; set; }
}
