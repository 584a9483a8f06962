namespace Ironvale.Combat.Control;

/// <summary>Four points on the ground beyond which the match camera doesn't look. A map can have several.</summary>
public sealed partial class BoundsCamera : Component;
