#pragma warning disable CS0067
using Ironvale.Combat.Vehicles;
using Ironvale.Net;

namespace Ironvale.Combat.Mines;

/// <summary>Draws a mine to the nearest metal thing and sticks it there.</summary>
public sealed partial class MagneticForce : KvoNetworkBehaviour, IRangeView
{
    /// <summary>Raised on every peer with what the mine sticks to.</summary>
    public event Action<SceneObject?>? onStickOn;

    /// <summary>Whether it looks for something; each peer sets it for itself.</summary>
    [NotAuthored] public bool active { get; set; }

    public float RangeView { get; set; }

    public float addOnRangeView { get; set; }
}
