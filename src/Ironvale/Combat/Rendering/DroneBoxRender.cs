namespace Ironvale.Combat.Rendering;

/// <summary>The model of a drone that lies on the map as an item.</summary>
public sealed class DroneBoxRender : BaseRender;
