namespace Ironvale.Combat.Control;

/// <summary>Whether a box lies inside the space that planes enclose, partly inside it, or outside.</summary>
public enum TestPlanesResults { Inside, Intersect, Outside }
