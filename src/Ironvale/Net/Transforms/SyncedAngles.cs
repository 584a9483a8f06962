/*
 * Sends a rotation either as one compressed quaternion or as separate angles in degrees, and
 * rebuilds it on the other side. The data carries no mark of the form or axes used, so each
 * reading method has to mirror its writing method in branch, axis order and number size. The
 * vector methods never use the quaternion form, even with high compression.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Writes and reads rotations and angular velocities. Sender and receiver must use the same axes and compression.
/// </summary>
internal static class SyncedAngles
{
    public static void WriteRotation(NetWriter writer, Quaternion rotation, AxisSyncMode axes, CompressionSyncMode compression)
    {
        if (IsOneCode(axes, compression))
            NetworkUtil.WriteCompressQuaternion(writer, rotation);
        else if (axes != AxisSyncMode.None)
            Write(writer, Rotations.ToEuler(rotation), axes, compression);
    }

    /// <summary>
    /// An axis that isn't sent comes back as 0 degrees, not as the receiver's present angle.
    /// Without axes, nothing is read.
    /// </summary>
    public static Quaternion ReadRotation(NetReader reader, AxisSyncMode axes, CompressionSyncMode compression) =>
        IsOneCode(axes, compression)
            ? NetworkUtil.ReadCompressQuaternion(reader)
            : Rotations.FromEuler(Read(reader, axes, compression));

    public static void Write(NetWriter writer, Vector3 degrees, AxisSyncMode axes, CompressionSyncMode compression)
    {
        for (var axis = 0; axis < 3; axis++)
        {
            if (Has(axes, axis))
                Write(writer, degrees[axis], compression);
        }
    }

    public static Vector3 Read(NetReader reader, AxisSyncMode axes, CompressionSyncMode compression)
    {
        var degrees = Vector3.Zero;
        for (var axis = 0; axis < 3; axis++)
        {
            if (Has(axes, axis))
                degrees[axis] = Read(reader, compression);
        }
        return degrees;
    }

    /// <summary>
    /// Any compression makes the angle a whole number of two bytes. The cast drops the fraction:
    /// 12.9 arrives as 12, and -12.9 as -12.
    /// </summary>
    public static void Write(NetWriter writer, float degrees, CompressionSyncMode compression)
    {
        if (compression == CompressionSyncMode.None)
            writer.Write(degrees);
        else
            writer.Write((short)degrees);
    }

    public static float Read(NetReader reader, CompressionSyncMode compression) =>
        compression == CompressionSyncMode.None ? reader.ReadFiniteFloat() : reader.ReadShort();

    /// <summary>
    /// High compression with fewer than three axes falls back to whole degrees for each axis.
    /// </summary>
    private static bool IsOneCode(AxisSyncMode axes, CompressionSyncMode compression) =>
        axes == AxisSyncMode.AxisXYZ && compression == CompressionSyncMode.High;

    private static bool Has(AxisSyncMode axes, int axis) => axes switch
    {
        AxisSyncMode.AxisX => axis == 0,
        AxisSyncMode.AxisY => axis == 1,
        AxisSyncMode.AxisZ => axis == 2,
        AxisSyncMode.AxisXY => axis != 2,
        AxisSyncMode.AxisXZ => axis != 1,
        AxisSyncMode.AxisYZ => axis != 0,
        AxisSyncMode.AxisXYZ => true,
        _ => false,
    };
}
