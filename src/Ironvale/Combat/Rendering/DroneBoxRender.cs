namespace Ironvale.Combat.Rendering;

/// <summary>The model of a drone that lies on the map to be picked up.</summary>
public sealed class DroneBoxRender : BaseRender;
