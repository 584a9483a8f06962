using System.Buffers.Binary;

namespace Ironvale.Engine.Websockets;

/// <summary>
/// Estimates the computing time that received data costs, so that the server can slow down clients which send too much. It finds
/// the websocket's frames in the data itself, because the websocket doesn't report pings and pongs.
/// </summary>
internal sealed class FrameCosts
{
    // Computing times in milliseconds. OfWaking is added for data that the server had to wait for, because a task must then be
    // woken. OfFrame is added for each frame, and OfPing for each ping, which must be answered.
    private const double OfWaking = 0.02;
    private const double OfFrame = 0.002;
    private const double OfPing = 0.004;

    private const int PingCode = 9;
    private const int MaskLength = 4;
    private const int LongestHead = 10;

    private readonly byte[] head = new byte[LongestHead];
    private int headCount;
    private long bodyLeft;

    /// <summary>
    /// The computing time in milliseconds for the data that a single read has returned. The calls must be in the order of the
    /// data.
    /// </summary>
    /// <param name="hadToWait">Whether the server had to wait for the data.</param>
    public double Of(ReadOnlySpan<byte> bytes, bool hadToWait)
    {
        var cost = hadToWait ? OfWaking : 0;
        while (!bytes.IsEmpty)
        {
            if (bodyLeft > 0)
            {
                var count = (int)Math.Min(bodyLeft, bytes.Length);
                bodyLeft -= count;
                bytes = bytes[count..];
                continue;
            }
            head[headCount++] = bytes[0];
            bytes = bytes[1..];
            if (headCount < 2 || headCount < HeadLength)
                continue;
            headCount = 0;
            bodyLeft = MaskLength + BodyLength;
            cost += (head[0] & 0xF) == PingCode ? OfFrame + OfPing : OfFrame;
        }
        return cost;
    }

    private int ShortLength => head[1] & 0x7F;

    private int HeadLength => ShortLength switch { 126 => 4, 127 => 10, _ => 2 };

    // Only the lower half of a 64-bit length is read, because the websocket refuses frames for which it isn't enough.
    private long BodyLength => ShortLength switch
    {
        126 => BinaryPrimitives.ReadUInt16BigEndian(head.AsSpan(2)),
        127 => BinaryPrimitives.ReadUInt32BigEndian(head.AsSpan(6)),
        var length => length,
    };
}
