/*
 * Pins down the exact bytes that `NetWriter` produces and checks that `NetReader` gets the same
 * values back. Expected bytes are written as hexadecimal text, which `Hex` makes from a writer's
 * content. The later tests cover the limits: texts and byte arrays that are too long fail while
 * being written, and bytes that promise more than they hold, or hold unusable numbers, fail while
 * being read.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Engine.Tests.Multiplayer;

public class WireTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so the writer starts empty every
    /// time.
    /// </summary>
    private readonly NetWriter writer = new();

    /// <summary>
    /// The rows stand at the edges where the length changes. Up to 240 the byte is the value. Up to
    /// 2287 the first byte counts on from F1: 2287 - 240 = 2047 = 7 * 256 + 255 gives F8 FF. Up to
    /// 67823 two bytes follow F9, high byte first: 15360 - 2288 = 13072 = 0x3310. From there on FA
    /// to FF announce three to eight bytes of the plain value, low byte first.
    /// </summary>
    [Theory]
    [InlineData(0, "00")]
    [InlineData(240, "F0")]
    [InlineData(241, "F1 01")]
    [InlineData(2287, "F8 FF")]
    [InlineData(2288, "F9 00 00")]
    [InlineData(15360, "F9 33 10")]
    [InlineData(67823, "F9 FF FF")]
    [InlineData(67824, "FA F0 08 01")]
    [InlineData(0xFFFFFF, "FA FF FF FF")]
    [InlineData(0x1000000, "FB 00 00 00 01")]
    [InlineData(uint.MaxValue, "FB FF FF FF FF")]
    [InlineData(0x100000000, "FC 00 00 00 00 01")]
    [InlineData(long.MaxValue, "FF FF FF FF FF FF FF FF 7F")]
    public void A_packed_number_takes_as_many_bytes_as_it_needs(long value, string bytes)
    {
        writer.WritePacked((ulong)value);
        Assert.Equal(bytes, Hex(writer));
        Assert.Equal((ulong)value, new NetReader(writer.ToArray()).ReadPackedLong());
    }

    [Fact]
    public void A_negative_number_survives_packing()
    {
        // As an unsigned number -5 is 0xFFFFFFFB, so it takes all four bytes behind the marker FB.
        writer.WritePacked(-5);
        Assert.Equal("FB FB FF FF FF", Hex(writer));
        Assert.Equal(-5, new NetReader(writer.ToArray()).ReadPackedInt());
    }

    [Fact]
    public void A_named_value_arrives_whatever_the_size_of_its_type()
    {
        Assert.Equal(Small.Last, Sent(Small.Last));
        Assert.Equal(Middle.Last, Sent(Middle.Last));
        Assert.Equal(DayOfWeek.Friday, Sent(DayOfWeek.Friday));

        static T Sent<T>(T value)
        {
            var writer = new NetWriter();
            Wire.Default<T>().Write(writer, value);
            return Wire.Default<T>().Read(new NetReader(writer.ToArray()));
        }
    }

    [Fact]
    public void Everything_else_is_little_endian_and_texts_and_bytes_are_counted()
    {
        writer.Write(true);
        writer.Write((short)-2);
        writer.Write(1);
        writer.Write(1f);
        writer.Write("é!");
        writer.Write((string?)null);
        writer.WriteCounted([7, 8]);
        // The text's count is 3 and not 2, because it counts bytes and é takes two in UTF-8. Null
        // is written like an empty text and is read back as one.
        Assert.Equal("01 FE FF 01 00 00 00 00 00 80 3F 03 00 C3 A9 21 00 00 02 00 07 08", Hex(writer));

        var reader = new NetReader(writer.ToArray());
        Assert.True(reader.ReadBool());
        Assert.Equal(-2, reader.ReadShort());
        Assert.Equal(1, reader.ReadInt());
        Assert.Equal(1f, reader.ReadFloat());
        Assert.Equal("é!", reader.ReadText());
        Assert.Equal("", reader.ReadText());
        Assert.Equal([7, 8], reader.ReadCounted());
        Assert.Equal((22, 0), (reader.Position, reader.BytesLeft));
    }

    [Fact]
    public void A_message_has_the_length_of_its_body_and_its_id_in_front()
    {
        writer.BeginMessage(57);
        writer.WritePacked(5u);
        writer.WritePacked(uint.MaxValue);
        writer.Write(true);
        writer.EndMessage();
        // The length 7 covers the body alone, 1 + 5 + 1 bytes, and neither itself nor the ID 39
        // 00, which is 57.
        Assert.Equal("07 00 39 00 05 FB FF FF FF FF 01", Hex(writer));
    }

    [Fact]
    public void A_text_that_is_too_long_fails_at_the_sender()
    {
        // 32767 is the longest text that may be written. Counted bytes may be longer, but 65536 no
        // longer fits into their two-byte count.
        writer.Write(new string('a', 32767));
        Assert.Throws<ArgumentException>(() => writer.Write(new string('a', 32768)));
        Assert.Throws<ArgumentException>(() => writer.WriteCounted(new byte[65536]));
    }

    /// <summary>
    /// Most rows end too early for what they announce. The FC row is complete but holds 2^32, too
    /// much for the 32-bit ReadPacked. The last three hold NaN, a vector with negative infinity in
    /// the middle, and a quaternion of length zero, which is no rotation.
    /// </summary>
    public static TheoryData<string, Action<NetReader>> Lies => new()
    {
        { "01 02", reader => reader.ReadInt() },
        { "FB 01 02", reader => reader.ReadPacked() },
        { "FC 00 00 00 00 01", reader => reader.ReadPacked() },
        { "05 00 61", reader => reader.ReadText() },
        { "FF FF 61", reader => reader.ReadCounted() },
        { "FF FF 32 00 01", reader => reader.ReadMessage(out _) },
        { "00 00 C0 7F", reader => reader.ReadFiniteFloat() },
        { "00 00 80 3F 00 00 80 FF 00 00 80 3F", reader => reader.ReadVector3() },
        { "00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00", reader => reader.ReadQuaternion() },
    };

    [Theory]
    [MemberData(nameof(Lies))]
    public void A_reader_refuses_what_the_bytes_do_not_hold(string bytes, Action<NetReader> read)
    {
        var reader = new NetReader(Convert.FromHexString(bytes.Replace(" ", "")));
        Assert.Throws<MalformedMessageException>(() => read(reader));
    }

    /// <summary>
    /// 200 doesn't fit into a signed byte, and 300 below doesn't fit into one byte, so a wrong size
    /// or sign would change the value.
    /// </summary>
    private enum Small : byte { Last = 200 }

    private enum Middle : short { Last = 300 }

    private static string Hex(NetWriter writer) => BitConverter.ToString(writer.ToArray()).Replace('-', ' ');
}
