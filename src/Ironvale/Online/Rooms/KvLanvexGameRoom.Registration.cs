using System.Globalization;
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Online.Rooms;

/// <summary>Registers the room (this game server's match) with the master server, and gives access to players.</summary>
public sealed partial class KvLanvexGameRoom
{
    // The id of the lobby that the room belongs to; -1 without one.
    private static int LobbyId =>
        int.TryParse(SpawnProperties.GetValueOrDefault(Svm.Args.Names.LobbyId), CultureInfo.InvariantCulture, out var id)
            ? id
            : -1;

    /// <summary>Registers the room. Called when the match's server listens.</summary>
    public void RegisterRoom()
    {
        BeforeRegisteringRoom();
        var isOfLobby = LobbyId >= 0;
        var options = new RoomOptions
        {
            RoomIp = PublicIp,
            RoomPort = NetServer.Port,
            Name = RoomName,
            MaxPlayers = MaxPlayers,
            IsPublic = !isOfLobby && IsPublic,
            AllowUsersRequestAccess = !isOfLobby && AllowUsersRequestAccess,
            Password = Password,
            Properties = Describe(),
        };
        Svm.Server.Rooms.RegisterRoom(options, (room, error) =>
        {
            if (room is null)
            {
                Logger.Error($"Failed to create a room: {error}");
                return;
            }
            Controller = room;
            m_registrar = room.Connection.Peer;
            Logger.Debug($"Room Created successfully. Room ID: {room.RoomId}");
            OnRoomRegistered(room);
        });
    }

    /// <summary>
    /// Takes over the options that were requested with the game, and finds the address at which players reach it.
    /// </summary>
    private void BeforeRegisteringRoom()
    {
        var wishes = SpawnProperties;
        if (SpawnTaskController is not null)
            Logger.Debug("Reading spawn task properties to override some of the room options");
        RoomName = wishes.GetValueOrDefault(SvmDictKeys.RoomName, RoomName);
        Password = wishes.GetValueOrDefault(SvmDictKeys.RoomPassword, Password);
        MapName = wishes.GetValueOrDefault(SvmDictKeys.MapName, MapName);
        if (int.TryParse(wishes.GetValueOrDefault(SvmDictKeys.MaxPlayers), CultureInfo.InvariantCulture, out var places)
            && places > 0 && places <= GameConsts.k_MaxPlayes)
            MaxPlayers = places;
        if (Svm.Args.MachineIp is { } address)
        {
            PublicIp = address;
            Logger.Debug($"Overriding rooms public IP address to: {address}");
        }
        else if (PublicIp == k_EmptyIP)
        {
            PublicIp = NetworkUtil.GetLocalIP();
        }
    }

    private Dictionary<string, string> Describe()
    {
        var properties = new Dictionary<string, string>
        {
            [SvmDictKeys.MapName] = MapName,
            [SvmDictKeys.SceneName] = Scenes.ActiveName,
        };
        if (!SpawnProperties.ContainsKey(GameConsts.k_matchGameProp))
            return properties;
        var match = MatchGame.Find(SpawnProperties) ?? MatchGame.Create();
        if (match.MatchID == Guid.Empty)
            match.MatchID = Guid.NewGuid();
        GameSettings.Instance?.setMatchID(match.MatchID);
        properties[KvoSvm.k_MatchIDGuid] = match.MatchID.ToString();
        properties[GameConsts.k_matchGameProp] = match.SerializeB64();
        return properties;
    }

    private void OnRoomRegistered(RoomController room)
    {
        IsRoomRegistered = true;
        room.SetAccessProvider(CreateAccess);
        SpawnTaskController?.FinalizeTask(new Dictionary<string, string>
        {
            [SvmDictKeys.RoomId] = room.RoomId.ToString(CultureInfo.InvariantCulture),
            [SvmDictKeys.RoomPassword] = Password,
        });
    }

    /// <summary>
    /// Creates the access for a player, with a random token. The master server keeps the token, and confirms it when the player
    /// sends it to this room.
    /// </summary>
    private void CreateAccess(UsernameAndPeerIdPacket requester, RoomAccessProviderCallback giveAccess)
    {
        var options = Controller!.Options;
        m_OnTheirWay.TryAdd(requester.PeerId, Clock.GameTime);
        giveAccess(new RoomAccessPacket
        {
            RoomIp = options.RoomIp,
            RoomPort = options.RoomPort,
            Properties = options.Properties,
            RoomId = Controller.RoomId,
            SceneName = Scenes.ActiveName,
            Token = Guid.NewGuid().ToString(),
        }, null);
    }
}
