using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>Carries a whole number in one to nine bytes, fewer for small numbers. A fixed name that nothing uses.</summary>
public sealed class UlongMessage : INetBody
{
    public ulong value;

    public UlongMessage() { }

    public UlongMessage(ulong value) => this.value = value;

    public void Write(NetWriter writer) => writer.WritePacked(value);

    public void Read(NetReader reader) => value = reader.ReadPackedLong();
}
