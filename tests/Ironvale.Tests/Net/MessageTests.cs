/*
 * Checks which message ids may get handlers of their own, and the bytes that the small message
 * types consist of. Written gives the bytes of a message as hexadecimal text; Returned sends a
 * message through these bytes and reads it back.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Tests.Net;

public class MessageTests : GameTest
{
    [Fact]
    public void A_separate_message_table_takes_handlers_for_free_ids_and_replaces_them()
    {
        var table = new Dictionary<short, MessageHandler>();
        MessageHandler first = _ => { };
        MessageHandler second = _ => { };
        // A null handler and the ids 0 and 31 are refused with a complaint and leave the table
        // empty; 32 is accepted.
        RegisterMsg.RegisterMsgHandlers(table, 53, null);
        RegisterMsg.RegisterMsgHandlers(table, 0, first);
        RegisterMsg.RegisterMsgHandlers(table, 31, first);
        Assert.Empty(table);
        Assert.Equal(
            [
                "RegisterHandler id:53 handler is null",
                "RegisterHandler: Cannot replace system message handler 0",
                "RegisterHandler: Cannot replace system message handler 31",
            ],
            Complaints);

        RegisterMsg.RegisterMsgHandlers(table, 32, first);
        // A second handler for the same id takes the place of the first instead of being added to
        // it.
        RegisterMsg.RegisterMsgHandlers(table, 32, second);
        Assert.Same(second, Assert.Single(table).Value);
    }

    [Fact]
    public void Messages_have_these_forms_and_arrive_unchanged()
    {
        // The length comes first, in two bytes with the low one in front. A message without bytes
        // is written as length 0 and read back as an empty array, not as null.
        Assert.Equal("0300010203", Written(new MessageBytes([1, 2, 3])));
        Assert.Equal("0000", Written(new MessageBytes()));
        Assert.Equal("01", Written(new BoolMessage(true)));
        // After F9 stands the number less 2288: 0xF710 is 63248, and 63248 + 2288 = 65536.
        Assert.Equal("F9F710", Written(new UlongMessage(65536)));

        Assert.Equal([1, 2, 3], Returned(new MessageBytes([1, 2, 3])).bytes!);
        Assert.Empty(Returned(new MessageBytes()).bytes!);
        Assert.True(Returned(new BoolMessage(true)).value);
        Assert.Equal(ulong.MaxValue, Returned(new UlongMessage(ulong.MaxValue)).value);
    }

    private static string Written(INetBody body)
    {
        var writer = new NetWriter();
        body.Write(writer);
        return Convert.ToHexString(writer.ToArray());
    }

    /// <summary>
    /// Reads into a new T from the written bytes alone, so a field that Write leaves out cannot
    /// slip through from the original object.
    /// </summary>
    private static T Returned<T>(T body) where T : INetBody, new() =>
        new NetMessage(100, new NetReader(Convert.FromHexString(Written(body)))).Read<T>();
}
