/*
 * Sends hand-made messages from a client to a server and reads from the logs what got through. The
 * constructor lets alice join, spawns two tanks and gives her one of them, so each test starts
 * with a member who owns one object and not the other. In the theory the server's handler logs the
 * text that it read, so a delivered message and a complaint about a dropped one both show up in
 * the server's complaints. The other tests cover the longest lengths that calls and fields set for
 * their texts.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests what a message needs in order to reach its handler.</summary>
public class TermsTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public TermsTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepUntil(() => alice.Get(() => Match.News == "caught up"));
        // Alice owns the first of the two tanks.
        server.Do(() =>
        {
            Match.Spawn("ann");
            Match.Spawn("ben");
            NetServer.SetOwner(Tank.Require("ann").Object, NetServer.Connections[0]);
        });
        StepFor(0.1);
    }

    /// <summary>
    /// A body holds two packed numbers and a text behind its two-byte count: 02 02 03 00 61 62 63
    /// is 2, 2 and "abc", 7 bytes in all. The longer text makes 8 bytes, which keeps to LongestBody
    /// and breaks only LongestText. The two added bytes make 9 and break LongestBody.
    /// </summary>
    [Theory]
    [InlineData("a stranger, where anybody may", NetSender.Anybody, false, "02 02 03 00 61 62 63", "heard abc")]
    [InlineData("a stranger, where a member may", NetSender.Member, false, "02 02 03 00 61 62 63", "")]
    [InlineData("a member", NetSender.Member, true, "02 02 03 00 61 62 63", "heard abc")]
    [InlineData("the owner of the second object", NetSender.Owner, true, "02 01 03 00 61 62 63", "heard abc")]
    [InlineData("the owner of the first object", NetSender.Owner, true, "01 02 03 00 61 62 63", "")]
    [InlineData("a member with a longer text", NetSender.Member, true, "02 02 04 00 61 62 63 64", "Dropped message 100 from")]
    [InlineData("a member with more bytes", NetSender.Member, true, "02 02 03 00 61 62 63 00 00", "Dropped message 100 from")]
    public void A_message_reaches_its_handler_only_if_it_keeps_to_its_terms(
        string by, NetSender from, bool isAdmitted, string body, string heard)
    {
        server.Do(() =>
        {
            Match.IsClosed = !isAdmitted;
            // OwnedId counts the packed numbers from zero, so 1 makes the second one name the
            // object that an owner must own. 02 01 names alice's tank and is heard, while 01 02
            // names the other tank and isn't.
            var terms = new NetTerms(from, LongestBody: 8, LongestText: 3) { OwnedId = 1 };
            NetServer.Handle(100, terms, static message =>
            {
                message.Reader.ReadPacked();
                message.Reader.ReadPacked();
                Log.Warning($"heard {message.Reader.ReadText()}");
            });
        });
        alice.Do(() =>
        {
            var message = NetWriter.Message(100);
            message.WriteRaw(Convert.FromHexString(body.Replace(" ", "")));
            NetClient.Connection!.Send(message);
        });
        StepFor(0.1);
        var what = server.Complaints.SingleOrDefault() ?? "";
        // A message from the wrong sender is dropped without a log line. An empty expectation
        // therefore needs equality, since every text starts with an empty one.
        Assert.True(heard.Length == 0 ? what == heard : what.StartsWith(heard), $"Of {by} the server logs: {what}");
    }

    [Fact]
    public void A_text_that_is_longer_than_its_call_or_field_allows_is_dropped()
    {
        server.Do(() =>
        {
            var tank = Tank.Require("ann");
            // Both texts are one byte too long, yet they leave the server. It is alice's side that
            // drops and logs them, so her copy of the driver is still "ann".
            tank.CallShout(new string('a', 101));
            tank.Driver.Value = new string('b', 30_001);
        });
        StepFor(0.5);
        Assert.Equal(
            ["a text has 101 bytes, and 100 are the most.", "a text has 30001 bytes, and 30000 are the most."],
            alice.Complaints.Select(static line => line[line.IndexOf("a text")..]));
        Assert.Equal("ann", alice.Get(() => Tank.Require("ann").Driver.Value));
    }

    [Fact]
    public void A_component_whose_texts_have_no_longest_length_is_not_made() => server.Do(static () =>
    {
        Assert.Contains("longestText", Assert.Throws<ArgumentException>(static () => new Talker()).Message);
        Assert.Contains("Wire.Text", Assert.Throws<ArgumentException>(static () => new Nameless()).Message);
    });

    private sealed class Talker : NetComponent
    {
        /// <summary>
        /// The missing length must come to light in the constructor, before any text is sent.
        /// </summary>
        public Talker() => ToClients<Action<int, string>>(1, static (_, _) => { });
    }

    private sealed class Nameless : NetComponent
    {
        public Nameless() => NewState().Field(1, initial: "");
    }
}
