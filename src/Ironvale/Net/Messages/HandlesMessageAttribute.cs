using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Marks a static method that handles one of the messages in <see cref="KVOMsgType"/> on the server. Its only parameter is a
/// <see cref="NetMessage"/>. No other registration is needed. A handler must check whether the sender may send the message: see
/// <see cref="NetConnection.Owns"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandlesMessageAttribute(short id) : Attribute
{
    public short Id { get; } = id;

    /// <summary>Whether clients handle the message too, when the server sends it.</summary>
    public bool OnClients { get; init; }
}
