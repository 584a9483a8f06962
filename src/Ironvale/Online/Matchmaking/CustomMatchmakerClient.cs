using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.MasterServer.Modules.Rooms;

namespace Ironvale.Online.Matchmaking;

/// <summary>Asks the master for quick matches, and passes on what it tells about them.</summary>
public sealed class CustomMatchmakerClient : GameRequests
{
    public CustomMatchmakerClient(IClientSocket connection) : base(connection)
    {
        SetHandler(CustomOpCodes.MatchmakerGameReady, message => OnMatchmakeReady?.Invoke(message.AsBytes()));
        SetHandler(CustomOpCodes.MatchmakerStatus, HandleStatus);
    }

    /// <param name="status">How far the match has come.</param>
    /// <param name="totalPlayers">Its size; 0 after a failure.</param>
    /// <param name="playersJoined">How many players wait or play already.</param>
    /// <param name="error">Why it failed, or why the players still wait; else empty.</param>
    public delegate void StatusMatchmkerChangedHandler(
        StatusMatchemakr status, ushort totalPlayers, ushort playersJoined, string error);

    /// <summary>Brings the 16 bytes of the match's id.</summary>
    public event Action<byte[]>? OnMatchmakeReady;

    public event StatusMatchmkerChangedHandler? OnStatusGhange;

    /// <param name="playersPerMatch">Size of the match.</param>
    /// <param name="eloLevel">The player's skill.</param>
    /// <param name="groupId">Friends who search together.</param>
    /// <param name="playesInGroup">How many they are.</param>
    /// <param name="properts">What the match must be like, and in which regions.</param>
    /// <param name="callback">Gets the master's answer.</param>
    public void requestMsMatch(
        ushort playersPerMatch, int eloLevel, string groupId, ushort playesInGroup, Dictionary<string, string> properts,
        ResponseCallback? callback)
    {
        // First, so that a machine can start while the player is still waiting for others.
        if (Connection.IsConnected && properts.TryGetValue(SvmDictKeys.Region, out var regions))
            Connection.SendMessage(CustomOpCodes.PreInitMatch, regions);
        var request = new CustomMatchmakerStartGamePacket
        {
            eloLevel = eloLevel,
            groupId = groupId,
            playesInGroup = playesInGroup,
            playersPerMatch = playersPerMatch,
            matchProperts = properts,
        };
        Ask(CustomOpCodes.RequestMatchmakerGame, request.ToBytes(), callback);
    }

    public void cancelkRequestMsMatch(ResponseCallback? callback) => Ask(CustomOpCodes.CancelMatchmakerGame, [], callback);

    /// <summary>Asks for the way into the match that is ready. The rooms client learns of it first.</summary>
    public void getRoomAccess(RoomAccessCallback callback)
    {
        if (!Connection.IsConnected)
        {
            callback(null, "Not connected");
            return;
        }
        Connection.SendMessage(
            CustomOpCodes.MatchmakerGetRoomAccess,
            new Dictionary<string, string>().ToBytes(),
            (status, response) =>
            {
                if (status != ResponseStatus.Success)
                {
                    callback(null, response.AsString("Unknown Error"));
                    return;
                }
                var access = response.Deserialize(new RoomAccessPacket());
                Svm.Client.Rooms.TriggerAccessReceivedEvent(access);
                callback(access, null);
            });
    }

    private void HandleStatus(IIncommingMessage message)
    {
        var packet = message.Deserialize(new CustomMatchmakerStatusPacket());
        OnStatusGhange?.Invoke(packet.status, packet.playersPerMatch, packet.playersJoined, packet.msgError);
    }
}
