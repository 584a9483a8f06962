namespace Ironvale.Net;

/// <summary>The pose and motion of an object, in metres, metres per second and, for the spin, degrees per second.</summary>
internal record struct Motion(Vector3 Position, Quaternion Rotation, Vector3 Velocity, Vector3 Spin);
