namespace Ironvale.Combat.Control;

/// <summary>Where a box lies as seen from some planes that look inwards.</summary>
public enum TestPlanesResults { Inside, Intersect, Outside }
