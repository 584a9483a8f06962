using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online.Rooms;

namespace Ironvale.Tests.Online;

/// <summary>A match's server in this process, and its distant master.</summary>
public sealed class TicketTests : OnlineScreenTest
{
    private readonly Func<ITransport> make = NetSession.MakeTransport;
    private readonly Crowd player = new();

    public TicketTests() => NetSession.MakeTransport = () => player;

    public override void Dispose()
    {
        base.Dispose();
        NetSession.MakeTransport = make;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_is_cut_off_while_the_master_checks_the_ticket_leaves_the_place_to_others(bool alsoFromMaster)
    {
        LetAnybodyServe(Master.Object);
        var network = new SceneObject("network");
        Assert.True(network.Add(new GameNetworkManager { m_GameRoom = network.Add<KvLanvexGameRoom>() }).StartServer());
        GameLoop.StepFor(0.2);
        var room = Master.Object.GetAllInTree<RoomsModule>().Single().GetAllRooms().Single();
        var socket = new MemoryClientSocket();
        socket.Connect("127.0.0.1", Svm.Connection.ConnectionPort);
        new SvmAuthClient(socket).LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.2);
        var ticket = "";
        new SvmRoomsClient(socket).GetAccess(room.RoomId, (access, _) => ticket = access!.Token);
        GameLoop.StepFor(0.2);

        MemoryPeer.Lag = 0.2;
        var message = NetWriter.Message(KvLanvexGameRoom.AccessMsgType);
        message.Write(ticket);
        message.EndMessage();
        player.Message = [0, .. message.Written];
        player.Size = 1;
        GameLoop.StepFor(0.3);
        Assert.Equal(1, room.OnlineCount);
        player.IsCutOff = true;
        if (alsoFromMaster)
            socket.Disconnect();
        GameLoop.StepFor(2);
        Assert.Equal(0, room.OnlineCount);
    }
}
