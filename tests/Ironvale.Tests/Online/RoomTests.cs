/*
 * Checks how a game server treats clients that have no ticket or a far too long one. A Crowd takes
 * the place of the network transport: a test starts the server, sets how many clients connect and
 * which message they send, and steps the game loop to let it all happen.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Online.Rooms;

namespace Ironvale.Tests.Online;

public sealed class RoomTests : GameTest
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this holds the factory that was in
    /// use before the crowd replaced it. The factory is static and has to be put back for later
    /// tests.
    /// </summary>
    private readonly Func<ITransport> make = NetSession.MakeTransport;
    private readonly Crowd crowd = new();

    public RoomTests() => NetSession.MakeTransport = () => crowd;

    public override void Dispose()
    {
        base.Dispose();
        NetSession.MakeTransport = make;
    }

    [Fact]
    public void Endless_connections_of_one_machine_keep_no_player_out()
    {
        var network = new SceneObject("network");
        network.Add<KvLanvexGameRoom>();
        Assert.True(network.Add<NetSession>().StartServer());
        crowd.Size = 300;
        GameLoop.Step();
        // Of 300 connections the first 200 go at once, which leaves 100 waiting. Those go too when
        // 11 more seconds bring no ticket. Sorting makes the order of removal irrelevant, but a
        // client that is sent away twice would fail the comparison.
        Assert.Equal(Enumerable.Range(1, 200), crowd.SentAway.Order());
        GameLoop.StepFor(11);
        Assert.Equal(Enumerable.Range(1, 300), crowd.SentAway.Order());
    }

    /// <summary>
    /// The row without a room proves that the message itself is well formed and reaches its
    /// handler, so the zero in the other row is due to the missing ticket.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_server_that_asks_for_tickets_ignores_clients_without_one(bool hasRoom, int heard)
    {
        var network = new SceneObject("network");
        var room = hasRoom ? network.Add<KvLanvexGameRoom>() : null;
        Assert.True(network.Add(new GameNetworkManager { m_GameRoom = room }).StartServer());
        var count = 0;
        NetServer.Handle(200, new(NetSender.Member, 0), _ => count++);
        crowd.Size = 1;
        crowd.Message = [0, 0, 0, 200, 0];
        GameLoop.Step();
        Assert.Equal(heard, count);
    }

    /// <summary>The master server would end the connection of a match that passed on the longer one.</summary>
    [Theory]
    [InlineData(36, 0)]
    [InlineData(12_000, 1)]
    public void A_ticket_that_is_longer_than_any_real_one_is_dropped(int length, int faults)
    {
        var network = new SceneObject("network");
        var room = network.Add<KvLanvexGameRoom>();
        Assert.True(network.Add(new GameNetworkManager { m_GameRoom = room }).StartServer());
        var ticket = new NetWriter();
        ticket.Write((byte)0);
        ticket.BeginMessage(KvLanvexGameRoom.AccessMsgType);
        ticket.Write(new string('a', length));
        ticket.EndMessage();
        crowd.Size = 1;
        crowd.Message = ticket.ToArray();
        GameLoop.Step();
        Assert.Equal(faults, NetServer.Connections.Single().Faults);
    }
}
