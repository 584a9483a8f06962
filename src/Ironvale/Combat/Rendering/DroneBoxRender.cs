namespace Ironvale.Combat.Rendering;

/// <summary>The look of a drone that lies about to be taken.</summary>
public sealed class DroneBoxRender : BaseRender;
