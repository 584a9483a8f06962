namespace Ironvale.Net;

/// <summary>Where something is and how it moves, in metres and degrees, and per second.</summary>
internal record struct Motion(Vector3 Position, Quaternion Rotation, Vector3 Velocity, Vector3 Spin);
