namespace Ironvale.Net;

/// <summary>
/// The numbers of the game's own messages. Messages go from client to server unless noted. Most are handled by the methods marked
/// with <see cref="HandlesMessageAttribute"/>.
/// </summary>
public static class KVOMsgType
{
    /// <summary>The client's match manager is ready.</summary>
    public const short MsgReadyManager = 49;

    /// <summary>A line for the receiver's log. Sent in both directions.</summary>
    public const short MsgRemoteLog = 50;

    /// <summary>The pose and motion of an object that the sender owns.</summary>
    public const short MsgLocalPlayerTransform = 51;

    /// <summary>The pose of a part of an object that the sender owns, such as its turret.</summary>
    public const short MsgLocalChildTransform = 52;

    /// <summary>
    /// Goes from player to player inside a room of the online-games service, not through the game's own server. So do
    /// MsgJoinRoomDone and MsgClearRoom.
    /// </summary>
    public const short MsgJoinRoom = 53;

    public const short MsgJoinRoomDone = 54;

    public const short MsgClearRoom = 55;

    /// <summary>The sender's object has rammed another one.</summary>
    public const short MsgImpactDamage = 56;

    /// <summary>The sender's vehicle has driven over something to pick up.</summary>
    public const short MsgPeakUp = 57;

    /// <summary>An explosive was set off by the sender's object.</summary>
    public const short MsgExplosion = 58;

    public const short MsgGetCoin = 60;

    public const short MsgArtefactOnwer = 61;

    public const short MsgCoinsOnDead = 62;

    public const short MsgRemoveGameObject = 63;

    /// <summary>The messages about an object's pose are numbered from 0 again. Sent in both directions.</summary>
    public const short MsgResetPackageSecTransform = 64;

    public const short MsgLeaveConnection = 65;
}
