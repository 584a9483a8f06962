namespace Ironvale.Net;

/// <summary>
/// On the server: looks at an owner's pose before it counts. It may change the pose, or refuse it by returning false.
/// </summary>
public delegate bool ClientMoveCallback3D(ref Vector3 position, ref Vector3 velocity, ref Quaternion rotation);

/// <summary>The same for bodies that move in a plane; the rotation is in degrees.</summary>
public delegate bool ClientMoveCallback2D(ref Vector2 position, ref Vector2 velocity, ref float rotation);
