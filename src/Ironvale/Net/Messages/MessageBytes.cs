using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>Bytes whose meaning sender and receiver know, such as a player's properties.</summary>
public sealed class MessageBytes : INetBody
{
    public byte[]? bytes;

    public MessageBytes() { }

    public MessageBytes(byte[]? bytes) => this.bytes = bytes;

    public void Write(NetWriter writer) => writer.WriteCounted(bytes);

    public void Read(NetReader reader) => bytes = reader.ReadCounted();
}
