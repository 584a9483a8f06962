/*
 * Compares serialized packets and one encrypted datagram with hexadecimal text, so that a change
 * of field order, width or byte order shows up even if reading and writing change together. A
 * packet is written, compared, read back from the expected bytes into an empty instance and
 * written again. The spaces in the text only separate fields.
 */
using System.Text;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.Online.Discovery;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Regions;

namespace Ironvale.Tests.Online;

/// <summary>The bytes of messages that other programs read, written down by hand.</summary>
public class OnlineBytesTests
{
    public static TheoryData<ISerializablePacket, string> Packets => new()
    {
        {
            new CustomMatchmakerStartGamePacket
            {
                // Numbers have their high byte first, and a string follows its length in two
                // bytes. The dictionary starts with its size in bytes: 0000000A is 10, which is 4
                // for the count and 3 each for "a" and "b" with their lengths.
                eloLevel = 1.5f,
                groupId = "g",
                playesInGroup = 2,
                playersPerMatch = 8,
                matchProperts = new() { ["a"] = "b" },
            },
            "3FC00000 0001 67 0002 0008 0000000A 00000001 0001 61 0001 62"
        },
        {
            new CustomMatchmakerStatusPacket
            {
                status = StatusMatchemakr.FailedToStart,
                playersPerMatch = 8,
                playersJoined = 3,
                msgError = "no",
            },
            "FF 0008 0003 0002 6E6F"
        },
        {
            new MasterServerInfoPacket
            {
                version = new Version(1, 2),
                entries =
                [
                    new()
                    {
                        // The 9 does not occur in the expected bytes, so the round trip says
                        // nothing about this field. The 5 of maxSlots comes last, after the list
                        // of running games.
                        spawnerId = 9,
                        Ip = "i",
                        region = "r",
                        continentCode = "EU",
                        freeSlots = 4,
                        maxSlots = 5,
                        runningGameServer = [new() { roomId = 7, playesCount = 3, gameMod = 2 }],
                    },
                ],
            },
            "0003 312E32 00000001 0001 69 0001 72 0002 4555 0004 00000001 0003 00000007 02 BF800000 0005"
        },
    };

    [Theory]
    [MemberData(nameof(Packets))]
    public void Packets_keep_their_bytes(ISerializablePacket packet, string bytes)
    {
        var expected = bytes.Replace(" ", "");
        Assert.Equal(expected, Convert.ToHexString(packet.ToBytes()));
        // The type is known only at run time, and it needs a constructor without parameters.
        var copy = (ISerializablePacket)Activator.CreateInstance(packet.GetType())!;
        SerializablePacket.FromBytes(Convert.FromHexString(expected), copy);
        Assert.Equal(expected, Convert.ToHexString(copy.ToBytes()));
    }

    [Fact]
    public void Games_on_the_local_network_are_announced_in_the_common_cipher()
    {
        const string datagram = "000102030405060708090a0b0c0d0e0f61d2d758ad5cd15f05af811a5c580b91";
        // The key is the text filled up with spaces to 32 bytes.
        var key = Encoding.UTF8.GetBytes("47777".PadRight(32));
        Assert.Equal("1_1HELLO", EncryptionUtil.Decrypt(Convert.FromHexString(datagram), key));
        Assert.Equal("Grüße", EncryptionUtil.Decrypt(EncryptionUtil.Encrypt("Grüße", key), key));
    }
}
