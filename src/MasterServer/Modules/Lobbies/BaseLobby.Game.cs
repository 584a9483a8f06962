using System.Globalization;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>Starts the game server of a lobby, lets the members join the game, and handles its end.</summary>
public partial class BaseLobby
{
    public virtual bool StartGameManually(LobbyUserExtension user)
    {
        if (GetMember(user) is not { } member)
            return false;
        if (FindReasonNotToStart(member) is not { } reason)
            return StartGame();
        SendChatMessage(member, reason, isError: true);
        return false;
    }

    public virtual void HandleGameAccessRequest(IIncommingMessage message)
    {
        if (Room is null)
        {
            message.Respond(Refusals.NoGame, ResponseStatus.Failed);
            return;
        }
        Room.GetAccess(message.Peer, new Dictionary<string, string>().FromBytes(message.AsBytes()), (access, error) =>
        {
            if (access is null)
                message.Respond(error ?? "Failed to get access to game", ResponseStatus.Failed);
            else
                message.Respond(access, ResponseStatus.Success);
        });
    }

    /// <summary>
    /// Makes the lobby follow another spawn task, which starts a game server. The former task and its game are ended.
    /// </summary>
    public void SetGameSpawnTask(SpawnTask? task)
    {
        if (task is null || task == GameSpawnTask)
            return;
        GiveUpGame();
        GameSpawnTask = task;
        task.StatusChanged += OnSpawnServerStatusChanged;
    }

    /// <summary>Requests a game server. Returns false if the request is refused or the lobby has ended.</summary>
    protected virtual bool StartGame()
    {
        if (IsDestroyed)
            return false;
        Properties[SvmDictKeys.IsPublic] = "false";
        var region = Properties.GetValueOrDefault(SvmDictKeys.Region, "");
        var players = Members.Values.Select(static member => member.Extension.Peer).ToList();
        if (Module.SpawnersModule?.Spawn(new Dictionary<string, string>(Properties), region, GenerateCmdArgs(), players)
            is not { } task)
        {
            var haveEnough = Module.SpawnersModule?.HaveEnough(players) == true;
            BroadcastChatMessage(haveEnough ? Refusals.TooManyOfOneAddress : Refusals.Busy, isError: true);
            return false;
        }
        State = LobbyState.StartingGameServer;
        SetGameSpawnTask(task);
        return true;
    }

    protected virtual string GenerateCmdArgs() => $"{Svm.Args.Names.LobbyId} {Id}";

    protected virtual void OnSpawnServerStatusChanged(SpawnStatus status)
    {
        if (status is > SpawnStatus.None and < SpawnStatus.Finalized)
        {
            State = LobbyState.StartingGameServer;
        }
        else if (status == SpawnStatus.Finalized)
        {
            State = LobbyState.GameInProgress;
            OnGameServerFinalized();
        }
        else if (status < SpawnStatus.None)
        {
            var wasStarting = State == LobbyState.StartingGameServer;
            LeaveGame(wasStarting ? LobbyState.FailedToStart : LobbyState.GameOver);
            if (wasStarting)
                BroadcastChatMessage(Refusals.FailedStart, isError: true);
        }
    }

    protected virtual void OnGameServerFinalized()
    {
        if (GameSpawnTask?.FinalizationPacket is not { } packet)
            return;
        if (!packet.FinalizationData.TryGetValue(SvmDictKeys.RoomId, out var roomId))
        {
            BroadcastChatMessage("Game server finalized, but room ID cannot be found", isError: true);
            return;
        }
        if (!int.TryParse(roomId, CultureInfo.InvariantCulture, out var id) || Module.RoomsModule?.GetRoom(id) is not { } room)
            return;
        Room = room;
        GameIp = room.Options.RoomIp;
        GamePort = room.Options.RoomPort;
        room.Destroyed += OnRoomDestroyed;
    }

    protected virtual void OnAllPlayersReady()
    {
        if (Config.StartGameWhenAllReady && FindIncompleteTeam() is null)
            StartGame();
    }

    protected LobbyTeam? FindIncompleteTeam() => Teams.Values.FirstOrDefault(team => team.PlayerCount < team.MinPlayers);

    private void OnRoomDestroyed(RegisteredRoom room)
    {
        ForgetRoom();
        var task = GameSpawnTask;
        GameSpawnTask = null;
        if (task is not null)
        {
            // Later changes of this task must not affect the next game.
            task.StatusChanged -= OnSpawnServerStatusChanged;
            if (task is { IsAborted: false, Status: <= SpawnStatus.ProcessRegistered })
                task.Abort();
        }
        LeaveGame(LobbyState.GameOver);
    }

    /// <summary>
    /// Ends the current game and its process. Otherwise a single lobby could occupy all game servers one after another.
    /// </summary>
    private void GiveUpGame()
    {
        ForgetRoom();
        if (GameSpawnTask is not { } task)
            return;
        GameSpawnTask = null;
        task.StatusChanged -= OnSpawnServerStatusChanged;
        // Abort has no effect once the game server is ready, so its process is ended directly.
        if (task.Status == SpawnStatus.Finalized)
            task.KillSpawnedProcess();
        else
            task.Abort();
    }

    private void ForgetRoom()
    {
        if (Room is not null)
            Room.Destroyed -= OnRoomDestroyed;
        Room = null;
        GameIp = "";
        GamePort = -1;
    }

    private void LeaveGame(LobbyState end) => State = Config.PlayAgainEnabled ? LobbyState.Preparations : end;

    private string? FindReasonNotToStart(LobbyMember member)
    {
        if (!Config.EnableManualStart)
            return "You cannot start the game manually";
        if (Config.EnableGameMasters && member != GameMaster)
            return "You're not the master of this game";
        if (State != LobbyState.Preparations)
            return "Invalid lobby state";
        if (IsDestroyed)
            return Refusals.LobbyOver;
        if (Members.Values.Any(other => !other.IsReady && other != GameMaster))
            return "Not all players are ready";
        if (Members.Count < MinPlayers)
            return $"Not enough players. Need {MinPlayers - Members.Count} more ";
        return FindIncompleteTeam() is { } team ? $"Team {team.Name} does not have enough players" : null;
    }
}
