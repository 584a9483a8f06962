using System.Runtime.InteropServices;

namespace Ironvale.Net;

/// <summary>
/// What all roles share about networks: the forms in which messages carry numbers, rotations, flags and texts, addresses
/// and ports, and the clock that follows a time server.
/// </summary>
public static partial class NetworkUtil
{
    // The range of the three smaller components of a unit quaternion, a hair less than the root of one half to either side.
    private static readonly float s_range = BitConverter.UInt32BitsToSingle(0x3F3504EF);
    private static readonly float s_width = BitConverter.UInt32BitsToSingle(0x3FB504EF);
    private const int k_steps = 1023;

    /// <summary>Half precision with the rest cut off: large numbers become infinite, tiny ones zero.</summary>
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

    /// <summary>Leaves out the largest component, which the three others tell, and keeps ten bits of each of those.</summary>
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

    /// <summary>Always a rotation, also for a code that no rotation has.</summary>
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

    /// <summary>The first eight flags, the first one in the lowest bit.</summary>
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

    /// <summary>Two bytes for each UTF-16 unit, the low one first.</summary>
    public static byte[] StringToBytes(string text) => MemoryMarshal.AsBytes(text.AsSpan()).ToArray();

    public static string BytesToString(ReadOnlySpan<byte> bytes) => bytes.Length % 2 == 0
        ? new string(MemoryMarshal.Cast<byte, char>(bytes))
        : throw new ArgumentOutOfRangeException(nameof(bytes), bytes.Length, "A text has an even number of bytes.");

    private static uint Step(float component) =>
        (uint)MathF.Floor(Math.Clamp((component + s_range) / s_width, 0, 1) * k_steps + 0.5f);
}
