using System.Runtime.InteropServices;

namespace Ironvale.Net;

/// <summary>
/// Network helpers: compact forms of numbers, rotations, flags and texts, addresses and ports, pings, and the clock that follows
/// a time server.
/// </summary>
public static partial class NetworkUtil
{
    // The three smaller components of a unit quaternion lie between -s_range and s_range, which is just below the root of one
    // half.
    private static readonly float s_range = BitConverter.UInt32BitsToSingle(0x3F3504EF);
    private static readonly float s_width = BitConverter.UInt32BitsToSingle(0x3FB504EF);
    private const int k_steps = 1023;

    /// <summary>
    /// Converts a number to half precision, rounded towards zero. Numbers that are too large become infinite, tiny ones zero.
    /// </summary>
    public static ushort Compress(float value)
    {
        var bits = BitConverter.SingleToUInt32Bits(value);
        var sign = bits >> 16 & 0x8000;
        var mantissa = bits & 0x7FFFFF;
        var exponent = (int)(bits >> 23 & 255) - 112;
        return (ushort)(sign | exponent switch
        {
            143 => 0x7C00 | mantissa >> 13, // infinite or not a number
            >= 31 => 0x7C00,
            > 0 => (uint)exponent << 10 | mantissa >> 13,
            > -10 => (mantissa | 0x800000) >> 14 - exponent,
            _ => 0,
        });
    }

    public static float DecompressFloat(ushort half) => (float)BitConverter.UInt16BitsToHalf(half);

    /// <summary>
    /// Packs a rotation into 32 bits: the index of its largest component, and ten bits for each of the other three. The receiver
    /// calculates the largest one from them.
    /// </summary>
    public static uint CompressQuaternion(Quaternion rotation)
    {
        var largest = 0;
        for (var i = 1; i < 4; i++)
        {
            if (MathF.Abs(rotation[i]) > MathF.Abs(rotation[largest]))
                largest = i;
        }
        // A rotation and its negative are the same turn; the receiver takes the largest component as positive.
        var sign = rotation[largest] >= 0 ? 1 : -1;
        var code = (uint)largest;
        for (var i = 1; i < 4; i++)
            code = code << 10 | Step(sign * rotation[(largest + i) & 3]);
        return code;
    }

    /// <summary>
    /// Unpacks a rotation. Returns a valid one for any code, even for one that <see cref="CompressQuaternion"/> never makes.
    /// </summary>
    public static Quaternion DecompressQuaternion(uint code)
    {
        var largest = (int)(code >> 30);
        var rotation = new Quaternion();
        var rest = 1f;
        for (var i = 1; i < 4; i++)
        {
            var step = code >> 30 - 10 * i & k_steps;
            var component = step / (float)k_steps * s_width - s_range;
            rotation[(largest + i) & 3] = component;
            rest -= component * component;
        }
        if (rest < 0)
            return Quaternion.Normalize(rotation);
        rotation[largest] = MathF.Sqrt(rest);
        return rotation;
    }

    /// <summary>Packs the first eight flags into a byte, the first one in the lowest bit.</summary>
    public static byte ArrayBoolToByte(params ReadOnlySpan<bool> flags)
    {
        var bits = 0;
        for (var i = 0; i < Math.Min(flags.Length, 8); i++)
            bits |= flags[i] ? 1 << i : 0;
        return (byte)bits;
    }

    public static bool[] ByteToArrayBoll(byte bits)
    {
        var flags = new bool[8];
        for (var i = 0; i < flags.Length; i++)
            flags[i] = (bits >> i & 1) != 0;
        return flags;
    }

    /// <summary>Returns the text as UTF-16, low byte first. A fixed name that nothing uses.</summary>
    public static byte[] StringToBytes(string text) => MemoryMarshal.AsBytes(text.AsSpan()).ToArray();

    public static string BytesToString(ReadOnlySpan<byte> bytes) => bytes.Length % 2 == 0
        ? new string(MemoryMarshal.Cast<byte, char>(bytes))
        : throw new ArgumentOutOfRangeException(nameof(bytes), bytes.Length, "A text has an even number of bytes.");

    private static uint Step(float component) =>
        (uint)MathF.Floor(Math.Clamp((component + s_range) / s_width, 0, 1) * k_steps + 0.5f);
}
