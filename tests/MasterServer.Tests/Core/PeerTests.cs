/*
 * Tests requests and answers between two peers in memory that are linked to each other. Both are
 * added to SvUpdateRunner, so messages travel while GameLoop steps, and a test must step before it
 * looks at what arrived. Record is the callback of the requests and writes status and text into
 * the shared list of answers.
 */
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Core;

public class PeerTests : World
{
    private readonly MemoryPeer client = new();
    private readonly MemoryPeer server = new();
    private readonly List<string> answers = [];

    public PeerTests()
    {
        client.Other = server;
        server.Other = client;
        SvUpdateRunner.Add(client);
        SvUpdateRunner.Add(server);
    }

    [Fact]
    public void An_answer_finds_the_callback_of_its_request()
    {
        server.MessageReceived += message => message.Respond(message.AsString() + "!", ResponseStatus.Failed);
        // Request ids start at 1 and are returned by SendMessage, which lets the last but two
        // tests name an id directly.
        Assert.Equal(1, client.SendMessage(7, "a", Record));
        Assert.Equal(2, client.SendMessage(8, "b", Record));
        GameLoop.StepFor(0.1);
        Assert.Equal(["Failed a!", "Failed b!"], answers);
    }

    [Fact]
    public void A_request_without_connection_ends_inside_the_call_and_uses_no_id()
    {
        client.Disconnect("");
        Assert.Equal(-1, client.SendMessage(7, "a", Record));
        // No frame has run, so the callback was called within SendMessage itself.
        Assert.Equal(["NotConnected not connected"], answers);
    }

    [Fact]
    public void An_unanswered_request_times_out_once_and_a_late_answer_is_dropped()
    {
        _ = SvTimer.Instance;
        IIncommingMessage? waiting = null;
        // Message 8 arrives last and replaces message 7 here, so the answer further down belongs
        // to message 8.
        server.MessageReceived += message => waiting = message;
        GameLoop.StepFor(0.5);
        client.SendMessage(7, Record, timeoutSecs: 2);
        client.SendMessage(8, Record);
        // Sent at 0.5 seconds, the first request is due at 2.5, but is still open at 2.9 and ends
        // by 3.1. That fits a check made on the whole seconds of SvTimer.
        GameLoop.StepFor(2.4);
        Assert.Empty(answers);
        GameLoop.StepFor(0.2);
        Assert.Equal(["Timeout Time out"], answers);

        waiting!.Respond(ResponseStatus.Success);
        GameLoop.StepFor(57);
        Assert.Equal(["Timeout Time out", "Success "], answers);
        // An answered request must not time out afterwards as well.
        GameLoop.StepFor(10);
        Assert.Equal(2, answers.Count);
    }

    [Fact]
    public void A_message_that_answers_and_asks_at_once_goes_to_the_callback_alone()
    {
        client.MessageReceived += _ => answers.Add("handled");
        client.SendMessage(7, Record);
        // The AckResponseId of 1 is the id of the client's request, and the AckRequestId of 9 asks
        // for an answer in turn. The callback takes precedence over MessageReceived.
        server.SendMessage(
            new Message(7) { AckResponseId = 1, AckRequestId = 9, Status = ResponseStatus.Success }, DeliveryMethod.Reliable);
        GameLoop.Step();
        Assert.Equal(["Success "], answers);
    }

    [Fact]
    public void A_disposed_peer_drops_its_requests()
    {
        client.SendMessage(7, Record, timeoutSecs: 1);
        client.Dispose();
        GameLoop.StepFor(5);
        Assert.Empty(answers);
    }

    [Fact]
    public void Peers_are_numbered_in_the_order_they_are_looked_at()
    {
        // An id is given out when it is first read, so the server gets 0 although the client was
        // made first.
        Assert.Equal((0, 1, 0), (server.Id, client.Id, server.Id));
        Assert.Null(client.GetExtension<string>());
        client.AddExtension("a");
        client.AddExtension("b");
        // The second string replaced the first, as extensions are kept by type, and an unset
        // property gives the default that was passed in.
        Assert.Equal(("b", 5), (client.GetExtension<string>(), client.GetProperty(3, 5)));
    }

    private void Record(ResponseStatus status, IIncommingMessage response) => answers.Add($"{status} {response.AsString()}");
}
