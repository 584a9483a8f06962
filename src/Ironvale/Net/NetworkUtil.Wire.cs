using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public static partial class NetworkUtil
{
    /// <summary>A float in half precision: one to three bytes. It may arrive infinite.</summary>
    public static WireFormat<float> Half { get; } = new(WriteCompressSingle, ReadCompressSingle);

    public static void WriteCompressSingle(NetWriter writer, float value) => writer.WritePacked((uint)Compress(value));

    public static float ReadCompressSingle(NetReader reader) => DecompressFloat((ushort)reader.ReadPacked());

    /// <summary>Three whole floats.</summary>
    public static void WriteCompressVector3(NetWriter writer, Vector3 vector) => writer.Write(vector);

    public static Vector3 ReadCompressVector3(NetReader reader) => reader.ReadVector3();

    public static void WriteCompressQuaternion(NetWriter writer, Quaternion rotation) =>
        writer.WritePacked(CompressQuaternion(rotation));

    public static Quaternion ReadCompressQuaternion(NetReader reader) => DecompressQuaternion(reader.ReadPacked());
}
