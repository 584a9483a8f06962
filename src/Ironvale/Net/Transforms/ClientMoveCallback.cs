namespace Ironvale.Net;

/// <summary>
/// Checks on the server a pose that an object's owner has sent, before it is used. The callback may change the pose, or refuse it
/// by returning false.
/// </summary>
public delegate bool ClientMoveCallback3D(ref Vector3 position, ref Vector3 velocity, ref Quaternion rotation);

/// <summary>The same check for bodies that move in a plane; the rotation is in degrees.</summary>
public delegate bool ClientMoveCallback2D(ref Vector2 position, ref Vector2 velocity, ref float rotation);
