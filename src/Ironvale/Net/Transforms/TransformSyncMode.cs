namespace Ironvale.Net;

/// <summary>What a <see cref="KvoNetworkTransform"/> keeps the same on the server and all clients.</summary>
public enum TransformSyncMode
{
    SyncNone = 0,

    /// <summary>The object itself, without physics.</summary>
    SyncTransform = 1,

    /// <summary>A body that moves in the plane of x and y and turns about z.</summary>
    SyncRigidbody2D = 2,

    /// <summary>A body with its velocity. Its copies on the other devices collide with bodies on their way.</summary>
    SyncRigidbody3D = 3,

    /// <summary>A body that code moves step by step, such as a walking character.</summary>
    SyncCharacterController = 4,
}
