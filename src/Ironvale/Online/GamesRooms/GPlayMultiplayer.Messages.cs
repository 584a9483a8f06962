using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.Online.GamesRooms;

/// <summary>
/// The messages between the members of a room, players whom the online-games service has brought together. One of the members,
/// the host, opens a game that the others join.
/// </summary>
public sealed partial class GPlayMultiplayer
{
    private const int C_MaxSizePackage = 1168;

    // The id of the game that the host has announced; null before the announcement.
    private ulong? m_IDRoomReceiver;

    /// <summary>The id of the member who opens the game: the lowest one.</summary>
    private string HostId => GetParticipants().Select(static member => member.Id).Min(StringComparer.Ordinal) ?? "";

    public RoomMember? GetSelf() => GamesService.Rooms?.Self;

    public List<RoomMember> GetParticipants(bool withoutMe = false) =>
        [.. (GamesService.Rooms?.Members ?? []).Where(member => !withoutMe || member.Id != mMyParticipantId)];

    public RoomMember? GetParticipant(string id) => GetParticipants().Find(member => member.Id == id);

    /// <summary>The number of members who are still in the room and not in the game yet.</summary>
    public int CountActivesParticipants() => GetParticipants().Count(member => !mGotFinalGame.Contains(member.Id));

    /// <summary>Makes the other members leave the room. They do so only if this player is the room's host.</summary>
    /// <param name="text">A message that they see; may be empty.</param>
    public void SendClearRoom(string text) => SendToAll(KVOMsgType.MsgClearRoom, new StringMessage(text), reliable: true);

    public static bool SendToAll(short id, INetBody message, bool reliable) => SendBytes(null, Frame(id, message), reliable);

    public static bool Send(string participant, short id, INetBody message, bool reliable) =>
        SendBytes(participant, Frame(id, message), reliable);

    public void SendToAllExceptMy(short id, INetBody message, bool reliable, Func<RoomMember, bool>? filter = null)
    {
        foreach (var member in GetParticipants(withoutMe: true))
        {
            if (filter?.Invoke(member) != false)
                Send(member.Id, id, message, reliable);
        }
    }

    void IRoomListener.OnMessage(bool reliable, string senderId, byte[] message)
    {
        var packet = new NetReader(message);
        try
        {
            while (packet.BytesLeft > 0)
            {
                var body = new NetReader(packet.ReadMessage(out var id));
                if (!TryHandle(senderId, new NetMessage(id, body, channel: reliable ? 0 : 1)))
                    return;
            }
        }
        catch (MalformedMessageException e)
        {
            Log.Warning($"The rest of a message from {senderId} was dropped: {e.Message}.");
        }
    }

    /// <summary>Sends a packet to one member, or to all if no member is given.</summary>
    private static bool SendBytes(string? participant, byte[] packet, bool reliable)
    {
        if (packet.Length > C_MaxSizePackage)
        {
            Log.Error("Packet Length excede limite");
            return false;
        }
        GamesService.Rooms?.Send(reliable, participant, packet);
        return true;
    }

    private static byte[] Frame(short id, INetBody message)
    {
        var writer = NetWriter.Message(id);
        message.Write(writer);
        writer.EndMessage();
        return writer.ToArray();
    }

    /// <summary>Handles a message. Returns false if its type is unknown.</summary>
    private bool TryHandle(string senderId, NetMessage message)
    {
        switch (message.Id)
        {
            // Only the host may send these two, because they take the other members into a game or out of the room.
            case KVOMsgType.MsgJoinRoom when senderId == HostId:
                HandleAutoJoinRoom(message);
                return true;
            case KVOMsgType.MsgClearRoom when senderId == HostId:
                HandleExitRoom(message);
                return true;
            case KVOMsgType.MsgJoinRoom or KVOMsgType.MsgClearRoom:
                return true;
            case KVOMsgType.MsgJoinRoomDone:
                HandleAutoJoinRoomDone(senderId);
                return true;
            default:
                Log.Warning($"Unknown message ID {message.Id}");
                return false;
        }
    }

    private void HandleAutoJoinRoom(NetMessage message)
    {
        Log.Info("HandleAutoJoinRoom");
        var match = message.Read<MatchGameMessageGPS>().matchGame;
        if (m_IDRoomReceiver is not null)
            return;
        m_IDRoomReceiver = match._networkId;
        Log.Info($"HandleAutoJoinRoom - IdRoom {m_IDRoomReceiver}");
        // A description without a map means that there is no game. The games of rooms are on the default master server.
        if (match is not { IsPlayable: true, Intranet: false })
        {
            CleanUp();
            WindowsManager.Instance?.DisplayErroMessage(Strings.FormatWithCulture(Strings.ErrorInitMatch, ""));
            return;
        }
        LobbyManager.Instance!.Join(match, CleanUp);
        SendJoinDone();
        mGotFinalGame.Add(mMyParticipantId);
    }

    private void SendJoinDone() =>
        SendToAllExceptMy(KVOMsgType.MsgJoinRoomDone, new StringMessage(mMyParticipantId), reliable: true);

    private void HandleAutoJoinRoomDone(string senderId)
    {
        mGotFinalGame.Add(senderId);
        // When all others have joined the game, the host leaves the room. For the other members the condition is never true,
        // because the host sends no message of this kind. They leave the room after the host.
        if (GetParticipants(withoutMe: true).TrueForAll(member => mGotFinalGame.Contains(member.Id)))
            CleanUp();
    }

    private void HandleExitRoom(NetMessage message)
    {
        var text = message.Read<StringMessage>().value;
        if (text.Length > 0)
            WindowsManager.Instance?.ShowMessage(text);
        CleanUp();
    }
}
