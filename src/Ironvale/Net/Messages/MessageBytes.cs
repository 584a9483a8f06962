using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>Carries plain bytes, such as a player's properties. The receiver has to know their format.</summary>
public sealed class MessageBytes : INetBody
{
    public byte[]? bytes;

    public MessageBytes() { }

    public MessageBytes(byte[]? bytes) => this.bytes = bytes;

    public void Write(NetWriter writer) => writer.WriteCounted(bytes);

    public void Read(NetReader reader) => bytes = reader.ReadCounted();
}
