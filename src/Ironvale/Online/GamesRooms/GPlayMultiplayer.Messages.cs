using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Services;
using Ironvale.Net;
using Ironvale.UI.Framework;

namespace Ironvale.Online.GamesRooms;

/// <summary>What the members of the room tell each other.</summary>
public sealed partial class GPlayMultiplayer
{
    private const int C_MaxSizePackage = 1168;

    // Of the game that the host has told of; null before.
    private ulong? m_IDRoomReceiver;

    /// <summary>The member who opens the game: the first by id.</summary>
    private string HostId => GetParticipants().Select(static member => member.Id).Min(StringComparer.Ordinal) ?? "";

    public RoomMember? GetSelf() => GamesService.Rooms?.Self;

    public List<RoomMember> GetParticipants(bool withoutMe = false) =>
        [.. (GamesService.Rooms?.Members ?? []).Where(member => !withoutMe || member.Id != mMyParticipantId)];

    public RoomMember? GetParticipant(string id) => GetParticipants().Find(member => member.Id == id);

    /// <summary>Members who are neither in the game yet nor gone.</summary>
    public int CountActivesParticipants() => GetParticipants().Count(member => !mGotFinalGame.Contains(member.Id));

    /// <summary>Sends the others away.</summary>
    /// <param name="text">What they are to read; may be empty.</param>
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

    /// <summary>Null for everybody.</summary>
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

    /// <summary>False for a message that nobody knows.</summary>
    private bool TryHandle(string senderId, NetMessage message)
    {
        switch (message.Id)
        {
            // Whoever could send these two could lead the others anywhere.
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
        // Nothing but a 0 says that there is no game. The first lobby of a master has that number too, but comes with a map.
        if (match is { _networkId: 0, Scene: "" })
        {
            CleanUp();
            WindowsManager.Instance?.DisplayErroMessage(Strings.FormatWithCulture(Strings.ErrorInitMatch, ""));
            return;
        }
        LobbyManager.Instance!.Join(match, "", 0, CleanUp);
        SendJoinDone();
        mGotFinalGame.Add(mMyParticipantId);
    }

    private void SendJoinDone() =>
        SendToAllExceptMy(KVOMsgType.MsgJoinRoomDone, new StringMessage(mMyParticipantId), reliable: true);

    private void HandleAutoJoinRoomDone(string senderId)
    {
        mGotFinalGame.Add(senderId);
        // The host is in the game already.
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
