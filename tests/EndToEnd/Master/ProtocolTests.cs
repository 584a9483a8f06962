/*
 * Compares what a real master server sends with literal bytes, so that a change of the wire format
 * shows up even if client and server change together. Each test has its own master, started in the
 * constructor, and talks to it through a RawClient. An empty result of Receive means that the
 * connection was closed, and the close status is read after that.
 */
using System.Net.WebSockets;
using System.Text;

namespace Ironvale.EndToEnd.Master;

/// <summary>Checks the protocol of the master server byte by byte.</summary>
public sealed class ProtocolTests : IDisposable
{
    private readonly Programs programs = new();

    public ProtocolTests() => programs.StartMaster();

    public void Dispose() => programs.Dispose();

    [Fact]
    public async Task Requests_get_the_specified_frames_in_order()
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        // The client sends these immediately, perhaps before the master server has noticed the new connection.
        foreach (var request in new[]
        {
            "017D020000000000000005", "0100070000000000000006", "017D17000000040000000000000007",
            "017D29000000040000000900000008",
        })
            await client.Send(Convert.FromHexString(request));
        // An answer is 02, the request's operation code, the data's length in four bytes, the
        // data, the request's id and a status byte. Here four bytes of data answer request 5 with
        // status 01.
        Assert.Equal("027D0200000004000000000000000501", Convert.ToHexString(await client.Receive()));
        // A failed request has its error text as data: 0x15 is 21, the length of this text. The
        // status is 08 here and 06 for the missing lobby.
        Assert.Equal("02000700000015" + Hex("Internal Server Error") + "0000000608", Convert.ToHexString(await client.Receive()));
        Assert.Equal("027D1700000004000000000000000701", Convert.ToHexString(await client.Receive()));
        Assert.Equal("027D2900000013" + Hex("Lobby was not found") + "0000000806", Convert.ToHexString(await client.Receive()));
    }

    [Fact]
    public async Task A_guest_logs_in_with_only_standard_ciphers()
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        var account = await client.LogInAsGuest();
        // The name follows its length in two bytes, 7 for "Guest-0".
        Assert.Equal("0007" + Hex("Guest-0") + "0001" + "00000004" + "00000000", Convert.ToHexString(account));
        Assert.Equal([0, 0, 0, 1], await client.Ask(32029, []));
    }

    [Fact]
    public async Task Messages_have_a_longest_length()
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        // A request adds 11 bytes to its data: one for the kind, two for the operation code, four
        // for the length and four for the id. This one is thus exactly 10,240 bytes long and is
        // still answered; one byte more ends the connection.
        var longest = RawClient.Request(9, 1, new byte[10240 - 11]);
        await client.Send(longest);
        Assert.NotEmpty(await client.Receive());
        await client.Send([.. longest, 0]);
        Assert.Empty(await client.Receive());
        Assert.Equal(WebSocketCloseStatus.MessageTooBig, client.CloseStatus);
        Assert.Equal(
            "Web socket frame cannot exceed buffer size of 10,240 bytes. Send multiple frames instead.",
            client.CloseDescription);
    }

    [Fact]
    public async Task The_master_answers_a_goodbye()
    {
        using var client = await RawClient.Connect(programs.MasterPort);
        await client.Close();
        Assert.Equal(WebSocketCloseStatus.NormalClosure, client.CloseStatus);
    }

    [Fact]
    public async Task Other_paths_than_that_of_the_websocket_are_refused() =>
        await Assert.ThrowsAsync<WebSocketException>(() => RawClient.Connect(programs.MasterPort, "/other"));

    /// <summary>
    /// Gives upper-case digits, as the expected strings are compared exactly.
    /// </summary>
    private static string Hex(string text) => Convert.ToHexString(Encoding.UTF8.GetBytes(text));
}
