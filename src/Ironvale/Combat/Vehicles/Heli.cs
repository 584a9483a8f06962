using Ironvale.Combat.Rendering;

namespace Ironvale.Combat.Vehicles;

public enum HeliType { Attack, Transport, Drone }

/// <summary>A helicopter. So far no map has one.</summary>
public sealed partial class Heli : RenderBase
{
    public HeliType m_HeliType { get; set; }
}
