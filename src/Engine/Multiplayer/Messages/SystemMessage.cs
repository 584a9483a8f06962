namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The ids of the multiplayer layer's own messages. Those of the game begin at <see cref="FirstFree"/>. A packed number takes
/// only as many bytes as its value needs.
/// </summary>
internal static class SystemMessage
{
    /// <summary>From the server: the packed id of an object that has been removed.</summary>
    public const short Removed = 1;

    /// <summary>From the server: packed id of the remote call, packed id of the object, arguments.</summary>
    public const short CallToClient = 2;

    /// <summary>
    /// From the server: packed id of a new object, its scene path and template id, its position, rotation and age, and the state
    /// of each component.
    /// </summary>
    public const short Spawned = 3;

    /// <summary>
    /// From the server: packed id of an object, and the packed number of the client's local player who gets it.
    /// </summary>
    public const short PlayerObject = 4;

    /// <summary>From a client: packed id of the remote call, packed id of the object, arguments.</summary>
    public const short CallToServer = 5;

    /// <summary>
    /// From the server: packed id of an object, then the packed index of one of its components, and the component's changes.
    /// </summary>
    public const short State = 6;

    /// <summary>From the server: packed id of an object, and whether this client owns it.</summary>
    public const short Ownership = 7;

    /// <summary>From a client: its scene has been loaded, so it can be sent the objects.</summary>
    public const short Ready = 8;

    /// <summary>From a client: the packed number of a local player who needs an object, and optional further data.</summary>
    public const short PlayerWanted = 9;

    /// <summary>From the server: packed 0 before a new client is sent all objects, packed 1 after them.</summary>
    public const short SpawnBurst = 12;

    public const short FirstFree = 32;

    /// <summary>The most bytes of each text in these messages, unless it is an argument of a remote call or a field.</summary>
    public const int LongestText = 1000;
}
