using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Marks a static method that handles one of the messages in <see cref="KVOMsgType"/> on the server. Its only parameter is a
/// <see cref="NetMessage"/>. No other registration is needed. The method only gets messages that keep to the given terms.
/// </summary>
/// <param name="id">The message.</param>
/// <param name="from">Who may send it.</param>
/// <param name="longestBody">The most bytes of its body.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandlesMessageAttribute(short id, NetSender from, int longestBody) : Attribute
{
    public short Id { get; } = id;

    /// <summary>The most bytes of each text in the message.</summary>
    public int LongestText { get; init; }

    /// <summary>
    /// For messages of an object's owner: which of the packed numbers at the beginning of the message is the object's id, from 0.
    /// </summary>
    public int OwnedId { get; init; }

    /// <summary>Whether clients handle the message too, when the server sends it.</summary>
    public bool OnClients { get; init; }

    internal NetTerms Terms => new(from, longestBody, LongestText) { OwnedId = OwnedId };
}
