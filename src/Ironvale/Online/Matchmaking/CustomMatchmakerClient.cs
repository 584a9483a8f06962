using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.Online.Matchmaking;

/// <summary>Requests quick matches from the master server, and reports its messages about them.</summary>
public sealed class CustomMatchmakerClient : GameRequests
{
    public CustomMatchmakerClient(IClientSocket connection) : base(connection)
    {
        SetHandler(
            CustomOpCodes.MatchmakerGameReady, new(Sender.AnyMaster, 16, 0),
            message => OnMatchmakeReady?.Invoke(message.AsBytes()));
        SetHandler(CustomOpCodes.MatchmakerStatus, new(Sender.AnyMaster, 1000, 500), HandleStatus);
    }

    /// <param name="status">The state of the match.</param>
    /// <param name="totalPlayers">The size of the match; 0 after a failure.</param>
    /// <param name="playersJoined">The number of players who wait or play already.</param>
    /// <param name="error">The reason for a failure or for further waiting; otherwise empty.</param>
    public delegate void StatusMatchmkerChangedHandler(
        StatusMatchemakr status, ushort totalPlayers, ushort playersJoined, string error);

    /// <summary>Raised when a match is ready, with the 16 bytes of its id.</summary>
    public event Action<byte[]>? OnMatchmakeReady;

    public event StatusMatchmkerChangedHandler? OnStatusGhange;

    /// <param name="playersPerMatch">The size of the match.</param>
    /// <param name="properts">The required properties of the match, including its regions.</param>
    /// <param name="callback">Called with the master server's answer.</param>
    public void requestMsMatch(ushort playersPerMatch, Dictionary<string, string> properts, ResponseCallback? callback)
    {
        // Sent first, so that a machine for game servers can start while the player still waits for others.
        if (Connection.IsConnected && properts.TryGetValue(SvmDictKeys.Region, out var regions))
            Connection.SendMessage(CustomOpCodes.PreInitMatch, regions);
        var request = new CustomMatchmakerStartGamePacket
        {
            playersPerMatch = playersPerMatch,
            matchProperts = properts,
        };
        Ask(CustomOpCodes.RequestMatchmakerGame, request.ToBytes(), callback);
    }

    public void cancelkRequestMsMatch(ResponseCallback? callback) => Ask(CustomOpCodes.CancelMatchmakerGame, [], callback);

    /// <summary>Requests access to the match that is ready. Svm.Client.Rooms receives it before the callback.</summary>
    public void getRoomAccess(RoomAccessCallback callback)
    {
        if (!Connection.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        Connection.SendMessage(
            CustomOpCodes.MatchmakerGetRoomAccess,
            new Dictionary<string, string>().ToBytes(),
            (status, response) =>
            {
                var access = Svm.Client.Rooms.Read(status, response, out var refusal);
                if (access is not null)
                    Svm.Client.Rooms.TriggerAccessReceivedEvent(access);
                callback(access, refusal);
            });
    }

    private void HandleStatus(IIncommingMessage message)
    {
        var packet = message.Deserialize(new CustomMatchmakerStatusPacket());
        OnStatusGhange?.Invoke(packet.status, packet.playersPerMatch, packet.playersJoined, packet.msgError);
    }
}
