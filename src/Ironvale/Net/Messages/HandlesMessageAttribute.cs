using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Marks a static method, with a <see cref="NetMessage"/> as its only argument, that handles one of the messages in
/// <see cref="KVOMsgType"/> on the server. That is all it takes. A server can't trust who sent the message: see
/// <see cref="NetConnection.Owns"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandlesMessageAttribute(short id) : Attribute
{
    public short Id { get; } = id;

    /// <summary>Whether clients handle the message too, when the server sends it.</summary>
    public bool OnClients { get; init; }
}
