/*
 * Checks the binary form of packets, texts, dictionaries, lists and number tables, both byte by
 * byte and by reading back what was written. AssertBytes runs a writing lambda through Serializer
 * and compares the result with hex text, while Read puts a big-endian reader straight over hex
 * bytes. The fields carry no names or type marks, so a reader must ask for them in the order in
 * which they were written. Other tests feed in truncated data and lengths far beyond what arrived,
 * and expect particular exceptions.
 */
using System.Text;
using System.Text.Json;

namespace Ironvale.MasterServer.Tests.Core;

public class PacketTests
{
    [Fact]
    public void Fields_are_big_endian_and_a_text_follows_its_byte_count()
    {
        AssertBytes("00 02 61 62", writer => writer.Write("ab"));
        AssertBytes("00 00", writer => writer.Write(""));
        // The count is of UTF-8 bytes, not characters: this one letter takes two bytes, so its
        // count is 2.
        AssertBytes("00 02 C3 A9", writer => writer.Write("é"));
        AssertBytes("3F 80 00 00", writer => writer.Write(1f));
        AssertBytes("3F F0 00 00 00 00 00 00", writer => writer.Write(1.0));
        // The 15 bytes are 2 for the short, 4 for the int, 8 for the long and 1 for the bool, with
        // no padding between them.
        AssertBytes("FF FE 7F FF FF FF 00 00 00 00 00 00 00 05 01", writer =>
        {
            writer.Write((short)-2);
            writer.Write(int.MaxValue);
            writer.Write(5L);
            writer.Write(true);
        });
    }

    [Fact]
    public void What_was_written_reads_back()
    {
        var data = Serializer.Write(writer =>
        {
            writer.Write((short)-2);
            writer.Write(-5L);
            writer.Write(0.1f);
            writer.Write(-0.1);
            writer.Write(uint.MaxValue);
            writer.Write("é");
            writer.Write('é');
            SerializablePacket.WriteSmallArray([1, 2.5f], writer);
            // A null array has to come back as null, so it must take up space of its own in the
            // data; otherwise the byte after it would be misread.
            SerializablePacket.WriteSmallArray(null, writer);
            // Read back as a boolean below, which shows that a byte other than 1 also counts as
            // true.
            writer.Write((byte)7);
        }).ToBytes();
        SerializablePacket.FromBytes(data, Serializer.Read(reader =>
        {
            Assert.Equal(-2, reader.ReadInt16());
            Assert.Equal(-5, reader.ReadInt64());
            Assert.Equal(0.1f, reader.ReadSingle());
            Assert.Equal(-0.1, reader.ReadDouble());
            Assert.Equal(uint.MaxValue, reader.ReadUInt32());
            Assert.Equal("é", reader.ReadString());
            Assert.Equal('é', reader.ReadChar());
            Assert.Equal([1, 2.5f], SerializablePacket.ReadSmallArray(reader)!);
            Assert.Null(SerializablePacket.ReadSmallArray(reader));
            Assert.True(reader.ReadBoolean());
        }));
    }

    [Fact]
    public void Every_packet_arrives_with_all_that_was_put_into_it()
    {
        // Packets are found by reflection, so a new packet class with a public parameterless
        // constructor is tested without being listed here.
        var kinds = typeof(SerializablePacket).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(SerializablePacket)) && type.GetConstructor([]) is not null)
            .ToList();
        // Without this check the loop would also pass if the search found nothing.
        Assert.True(kinds.Count > 20);
        foreach (var kind in kinds)
        {
            var sent = (SerializablePacket)new Specimen().Make(kind);
            var received = SerializablePacket.FromBytes(sent.ToBytes(), (SerializablePacket)Activator.CreateInstance(kind)!);
            // The JSON compares the public properties by value, and the name of the kind is there
            // so that a failure tells which packet lost something.
            Assert.Equal((kind.Name, Describe(sent)), (kind.Name, Describe(received)));
        }

        static string Describe(object packet) => JsonSerializer.Serialize(packet);
    }

    [Fact]
    public void A_text_of_32768_bytes_is_refused_whole_and_one_byte_less_is_written()
    {
        var stream = new MemoryStream();
        var writer = new EndianBinaryWriter(EndianBitConverter.Big, stream);
        // 32767 is the largest count that fits a signed 16-bit number, so 32768 would turn
        // negative when read.
        var error = Assert.Throws<ArgumentException>(() => writer.Write(new string('a', 32768)));
        Assert.Equal("String is too long to be written like this", error.Message);
        // The length is checked before the count goes out, so the refused text leaves nothing
        // behind and the same writer can go on.
        Assert.Equal(0, stream.Length);
        writer.Write(new string('a', 32767));
        // 32767 bytes of text and 2 bytes of count.
        Assert.Equal(32769, stream.Length);
    }

    /// <summary>
    /// An int needs 4 bytes: with 3 there, 1 is missing, and with none there, 4 are.
    /// </summary>
    [Theory]
    [InlineData("01 02 03", "End of stream reached with 1 byte left to read.")]
    [InlineData("", "End of stream reached with 4 bytes left to read.")]
    public void Data_that_ends_early_says_how_much_is_missing(string data, string error) =>
        Assert.Equal(error, Assert.Throws<EndOfStreamException>(() => Read(data, reader => reader.ReadInt32())).Message);

    [Fact]
    public void Announced_lengths_allocate_no_more_than_arrived()
    {
        // Counts what this thread allocates during the four reads. Reserving the announced sizes,
        // up to 2147483647, would go far over the limit of 1,000,000 bytes.
        var before = GC.GetAllocatedBytesForCurrentThread();
        // ReadBytes returns what there is instead of throwing when the stream ends early.
        Read("01 02", reader => Assert.Equal([1, 2], reader.ReadBytes(int.MaxValue)));
        Assert.Throws<EndOfStreamException>(() => Read("7F FF FF FF", reader => reader.ReadDictionary()));
        Assert.Throws<EndOfStreamException>(() => new List<string>().FromBytes([0x7F, 0xFF, 0xFF, 0xFF]));
        // 80 00 is -32768 as a signed count, which is bad data rather than data that ends early,
        // hence the other exception.
        Assert.Throws<InvalidDataException>(() => Read("80 00", reader => reader.ReadString()));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void Dictionaries_have_a_plain_form_and_one_with_its_length_for_inside_packets()
    {
        var one = new Dictionary<string, string> { ["a"] = "b" };
        Assert.Equal(Bytes("00 00 00 01 00 01 61 00 01 62"), one.ToBytes());
        // The leading 0A is the length of the plain form: 4 bytes for the number of entries and 3
        // each for key and value make 10.
        AssertBytes("00 00 00 0A 00 00 00 01 00 01 61 00 01 62", writer => writer.WriteDictionary(one));
        AssertBytes("00 00 00 04 00 00 00 00", writer => writer.WriteDictionary([]));
        // Null has length 0 and no entry count, whereas an empty dictionary has length 4 and a
        // count of 0. Both are read back as empty.
        AssertBytes("00 00 00 00", writer => writer.WriteDictionary(null));
        Assert.Equal(Bytes("00 00 00 00"), ((Dictionary<string, string>?)null).ToBytes());

        Read("00 00 00 00 00 00 00 04 00 00 00 00", reader =>
        {
            Assert.Empty(reader.ReadDictionary());
            Assert.Empty(reader.ReadDictionary());
        });
        // Holds the key "a" twice, first with "b" and then with "c". The last value wins, also
        // over the "x" that was in the dictionary before, and no duplicate key error is thrown.
        var twice = Bytes("00 00 00 02 00 01 61 00 01 62 00 01 61 00 01 63");
        Assert.Equal("[a : c]", new Dictionary<string, string> { ["a"] = "x" }.FromBytes(twice).ToReadableString());
    }

    [Fact]
    public void Lists_and_number_tables_come_back_in_order()
    {
        Assert.Equal(["b", "", "a"], new List<string>().FromBytes(new List<string> { "b", "", "a" }.ToBytes()));
        var pairs = new List<IntPairPacket> { new() { A = 1, B = 2 }, new() { A = 3, B = -4 } };
        // A list of packets needs a factory, which makes the objects that the data is read into.
        Assert.Equal(
            [(1, 2), (3, -4)], new List<IntPairPacket>().FromBytes(pairs.ToBytes(), () => new()).Select(p => (p.A, p.B)));
        Assert.Equal(-9, new Dictionary<int, int>().FromBytes(new Dictionary<int, int> { [3] = -9 }.ToBytes())[3]);
        Assert.Equal(7, new Dictionary<string, int>().FromBytes(new Dictionary<string, int> { ["x"] = 7 }.ToBytes())["x"]);
        Assert.Equal(
            0.5f, new Dictionary<string, float>().FromBytes(new Dictionary<string, float> { ["x"] = 0.5f }.ToBytes())["x"]);
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    private static void AssertBytes(string hex, Action<EndianBinaryWriter> write) =>
        Assert.Equal(Bytes(hex), Serializer.Write(write).ToBytes());

    /// <summary>
    /// Reads without a packet around it, so that the exceptions of the reader reach the test
    /// directly.
    /// </summary>
    private static void Read(string hex, Action<EndianBinaryReader> read) =>
        read(new EndianBinaryReader(EndianBitConverter.Big, new MemoryStream(Bytes(hex)), Encoding.UTF8));
}
