namespace Ironvale.MasterServer.Core.Packets;

/// <summary>A packet whose content is written or read by a given function.</summary>
public sealed class Serializer : SerializablePacket
{
    private readonly Action<EndianBinaryWriter>? _write;
    private readonly Action<EndianBinaryReader>? _read;

    private Serializer(Action<EndianBinaryWriter>? write, Action<EndianBinaryReader>? read)
    {
        _write = write;
        _read = read;
    }

    public static Serializer Write(Action<EndianBinaryWriter> write) => new(write, null);

    public static Serializer Read(Action<EndianBinaryReader> read) => new(null, read);

    public override void ToBinaryWriter(EndianBinaryWriter writer) => _write?.Invoke(writer);

    public override void FromBinaryReader(EndianBinaryReader reader) => _read?.Invoke(reader);
}
