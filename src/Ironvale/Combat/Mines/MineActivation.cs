#pragma warning disable CS0067
using Ironvale.Combat.Vehicles;
using Ironvale.Net;

namespace Ironvale.Combat.Mines;

/// <summary>Arms a mine when its owner has left it, and shows and sounds how dangerous it is.</summary>
public sealed partial class MineActivation : KvoNetworkBehaviour, IRangeView
{
    /// <summary>Raised on every peer when the mine is armed.</summary>
    public event Action? onActivateDetect;

    public float RangeView { get; set; }

    public float addOnRangeView { get; set; }
}
