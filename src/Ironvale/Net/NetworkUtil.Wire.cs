using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public static partial class NetworkUtil
{
    /// <summary>Writes a float in half precision, in one to three bytes. A number of 65536 or more arrives as infinity.</summary>
    public static WireFormat<float> Half { get; } = new(WriteCompressSingle, ReadCompressSingle);

    public static void WriteCompressSingle(NetWriter writer, float value) => writer.WritePacked((uint)Compress(value));

    public static float ReadCompressSingle(NetReader reader) => DecompressFloat((ushort)reader.ReadPacked());

    /// <summary>Writes a vector as three floats, without compression.</summary>
    public static void WriteCompressVector3(NetWriter writer, Vector3 vector) => writer.Write(vector);

    public static Vector3 ReadCompressVector3(NetReader reader) => reader.ReadVector3();

    public static void WriteCompressQuaternion(NetWriter writer, Quaternion rotation) =>
        writer.WritePacked(CompressQuaternion(rotation));

    public static Quaternion ReadCompressQuaternion(NetReader reader) => DecompressQuaternion(reader.ReadPacked());
}
