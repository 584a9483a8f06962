namespace Ironvale.Combat.Control;

/// <summary>The position of a box relative to planes that face inwards.</summary>
public enum TestPlanesResults { Inside, Intersect, Outside }
