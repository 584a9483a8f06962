namespace Ironvale.Engine.Graphics;

/// <summary>
/// A round piece of ground that stays visible: things with a <see cref="Material"/> that opens are cut away where they stand
/// between this ground and the camera. What stands behind the middle isn't cut.
/// </summary>
public readonly record struct Clearing(Vector3 Centre, float Radius);
