/*
 * Pins down the exact bits and bytes in which numbers, rotations, flags and texts travel between
 * devices. Most tests encode a known value, compare the code and decode it again. The codes are
 * written out, so a change that still reads its own output but no longer matches these forms is
 * noticed.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Tests.Net;

public class EncodingTests
{
    /// <summary>
    /// The half after 1 is 1.0009765625, so a value just below it falls back to 1. In the same way
    /// 65535 becomes 65504, and only from 65536 on is the result infinite.
    /// </summary>
    [Theory]
    [InlineData(0f, 0x0000)]
    [InlineData(1f, 0x3C00)]
    [InlineData(-2f, 0xC000)]
    [InlineData(1.0009765f, 0x3C00)] // cut off, not rounded
    [InlineData(65504f, 0x7BFF)]
    [InlineData(65535f, 0x7BFF)]
    [InlineData(65536f, 0x7C00)]
    [InlineData(float.NegativeInfinity, 0xFC00)]
    [InlineData(0.00006103515625f, 0x0400)] // 2^-14, the smallest normal number
    [InlineData(0.000030517578125f, 0x0200)] // 2^-15
    [InlineData(0.000000059604645f, 0x0001)] // 2^-24
    [InlineData(0.00000005f, 0x0000)]
    [InlineData(-0.00000005f, 0x8000)]
    public void A_number_is_cut_to_half_precision(float value, int half)
    {
        Assert.Equal(half, NetworkUtil.Compress(value));
        // Cutting off never makes a number larger in size. Infinity is the exception, as 65536 is
        // read back as infinity.
        Assert.True(MathF.Abs(NetworkUtil.DecompressFloat((ushort)half)) <= MathF.Abs(value) || half == 0x7C00);
    }

    [Theory]
    [InlineData(0x0001, 5.9604645E-08f)]
    [InlineData(0x3555, 0.33325195f)]
    [InlineData(0xFBFF, -65504f)]
    [InlineData(0x7C00, float.PositiveInfinity)]
    [InlineData(0x7E00, float.NaN)]
    public void A_half_is_read_exactly(int half, float value) => Assert.Equal(value, NetworkUtil.DecompressFloat((ushort)half));

    /// <summary>
    /// The top two bits name the component left out (0 for x, 1 for y, 3 for w), and three numbers
    /// of ten bits follow. They spread -0.7071 to 0.7071 over 0 to 1023. A rotation and its
    /// negative are the same, hence the equal codes for w = 1 and w = -1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 1, 0xE0080200)] // w left out; 512 stands for 0
    [InlineData(0, 0, 0, -1, 0xE0080200)]
    [InlineData(0, 0.70710678f, 0, 0.70710678f, 0x600FFE00)] // of two equally large components the first is left out
    [InlineData(0.5f, -0.5f, 0.5f, 0.5f, 0x096DA769)] // 0.5 is step 873.2 of 1023, -0.5 step 149.8
    public void A_rotation_is_sent_as_its_three_smaller_components(float x, float y, float z, float w, uint code)
    {
        var rotation = new Quaternion(x, y, z, w);
        Assert.Equal(code, NetworkUtil.CompressQuaternion(rotation));
        // Zero has no step of its own: 512 is read as about 0.0007, so even the identity comes
        // back slightly turned.
        Assert.True(Rotations.Angle(rotation, NetworkUtil.DecompressQuaternion(code)) < 0.3f);
    }

    /// <summary>
    /// In these codes all three numbers are at an end of the range. Their squares add up to 1.5,
    /// which leaves nothing for the fourth component, yet the length must be 1.
    /// </summary>
    [Theory]
    [InlineData(0xFFFFFFFF)]
    [InlineData(0x00000000)]
    [InlineData(0x7FF003FF)]
    public void Every_code_gives_a_rotation_even_one_that_no_rotation_has(uint code) =>
        Assert.Equal(1, NetworkUtil.DecompressQuaternion(code).Length(), 5);

    [Fact]
    public void Numbers_and_rotations_are_sent_packed()
    {
        var writer = new NetWriter();
        NetworkUtil.WriteCompressSingle(writer, 0);
        NetworkUtil.WriteCompressSingle(writer, 1);
        NetworkUtil.WriteCompressVector3(writer, new Vector3(1, -2, 0));
        NetworkUtil.WriteCompressQuaternion(writer, Quaternion.Identity);
        // Each group is one call. After F9 stand two bytes for the number less 2288: 0x3310 + 2288
        // = 0x3C00, the half for 1. The vector keeps its full four-byte floats, and the rotation
        // is 0xE0080200 with its lowest byte first.
        Assert.Equal("00 F93310 0000803F000000C000000000 FB000208E0".Replace(" ", ""), Convert.ToHexString(writer.Written));

        var reader = new NetReader(writer.ToArray());
        Assert.Equal((0f, 1f), (NetworkUtil.ReadCompressSingle(reader), NetworkUtil.ReadCompressSingle(reader)));
        Assert.Equal(new Vector3(1, -2, 0), NetworkUtil.ReadCompressVector3(reader));
        Assert.True(Rotations.Angle(Quaternion.Identity, NetworkUtil.ReadCompressQuaternion(reader)) < 0.2f);
    }

    [Fact]
    public void Eight_flags_share_a_byte()
    {
        Assert.Equal(5, NetworkUtil.ArrayBoolToByte(true, false, true));
        // The first flag is the lowest bit. The ninth and tenth are ignored, so 1 + 128 remains.
        Assert.Equal(0x81, NetworkUtil.ArrayBoolToByte(true, false, false, false, false, false, false, true, true, true));
        Assert.Equal([true, false, true, false, false, false, false, true], NetworkUtil.ByteToArrayBoll(0x85));
    }

    [Fact]
    public void A_text_is_sent_in_pairs_of_bytes()
    {
        // Each UTF-16 unit is sent with its low byte first, so the euro sign, 0x20AC, becomes AC
        // 20. An odd number of bytes is refused.
        Assert.Equal([0x61, 0, 0xAC, 0x20], NetworkUtil.StringToBytes("a€"));
        Assert.Equal("a€", NetworkUtil.BytesToString([0x61, 0, 0xAC, 0x20]));
        Assert.Throws<ArgumentOutOfRangeException>(() => NetworkUtil.BytesToString([0x61, 0, 0xAC]));
    }
}
