namespace Ironvale.Engine.Multiplayer;

/// <summary>The layer's own messages. The game's ids begin at <see cref="FirstFree"/>.</summary>
internal static class SystemMessage
{
    /// <summary>Server: packed net id of an object that has left the network.</summary>
    public const short Removed = 1;

    /// <summary>Server: packed call id, packed net id, arguments.</summary>
    public const short CallToClient = 2;

    /// <summary>Server: packed net id, what to make, pose, state of each component.</summary>
    public const short Spawned = 3;

    /// <summary>Server: packed net id and packed number of the local player that the object belongs to now.</summary>
    public const short PlayerObject = 4;

    /// <summary>Client: packed call id, packed net id, arguments.</summary>
    public const short CallToServer = 5;

    /// <summary>Server: packed net id, then index and changes of some components.</summary>
    public const short State = 6;

    /// <summary>Server: packed net id and whether this client owns the object.</summary>
    public const short Ownership = 7;

    /// <summary>Client: its scene stands, so it can be shown the objects.</summary>
    public const short Ready = 8;

    /// <summary>Client: packed number of the local player who wants an object, and extra bytes or none.</summary>
    public const short PlayerWanted = 9;

    /// <summary>Server: packed 0 before the objects that a new client is shown, packed 1 after them.</summary>
    public const short SpawnBurst = 12;

    public const short FirstFree = 32;
}
