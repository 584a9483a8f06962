/*
 * Fixes the bytes of a match's description and of the message that carries it. Both tests use the
 * same Match, whose fields differ from their defaults so that a lost one shows. The first compares
 * it with bytes written by hand and cuts them at several places, and the second sends it through a
 * message.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class MatchGameTests
{
    // The bytes of a match's description up to and including the index of the mode, where descriptions of old versions end.
    private const string First = "00 03000000 02000000 01 08000000 0300 C3A978 0400 74657374 00 0000 88130000 01000000";
    /// <summary>
    /// The length 16 in two bytes, low byte first, then the Guid, whose first three groups have
    /// their bytes reversed.
    /// </summary>
    private const string Id = "1000 33221100554477668899AABBCCDDEEFF";

    private static readonly MatchGame Match = MatchGame.Create() with
    {
        _networkId = 7,
        Patent = 3,
        CurrentSize = 2,
        IsPrivate = true,
        MaxSize = 8,
        Name = "éx",
        Scene = "test",
        Port = 5000,
        ModeIndex = 1,
        MatchID = new Guid("00112233-4455-6677-8899-aabbccddeeff"),
        tag = 1,
    };

    [Fact]
    public void A_description_has_the_layout_that_all_versions_read()
    {
        var bytes = Convert.FromHexString($"{First} 03 0700000000000000 {Id} 01".Replace(" ", ""));
        Assert.Equal(bytes, Match.Serialize());
        Assert.Equal(Match, MatchGame.DeserializeB64(Convert.ToBase64String(bytes)));

        // Without the last byte, only the tag falls back to 0.
        Assert.Equal(Match with { tag = 0 }, MatchGame.Deserialize(bytes[..^1]));
        Assert.Equal(
            Match with { version = 0, _networkId = 0, MatchID = Guid.Empty, tag = 0 },
            MatchGame.Deserialize(Convert.FromHexString(First.Replace(" ", ""))));
        // Twenty bytes end inside the length of the scene's name, and four bytes less leave 13 of
        // the id's 16.
        Assert.ThrowsAny<Exception>(() => MatchGame.Deserialize(bytes[..20]));
        Assert.ThrowsAny<Exception>(() => MatchGame.Deserialize(bytes[..^4]));
    }

    [Fact]
    public void A_room_id_may_be_sent_alone()
    {
        var writer = new NetWriter();
        new MatchGameMessageGPS(Match).Write(writer);
        var bytes = writer.ToArray();
        // The room id takes one byte, and the description's length, 64, takes two.
        Assert.Equal([7, (byte)Match.Serialize().Length, 0], bytes[..3]);

        Assert.Equal(Match, Read(bytes));
        Assert.Equal((7ul, ""), (Read(bytes[..1])._networkId, Read(bytes[..1]).Scene));

        static MatchGame Read(byte[] bytes)
        {
            var message = new MatchGameMessageGPS();
            message.Read(new NetReader(bytes));
            return message.matchGame;
        }
    }
}
