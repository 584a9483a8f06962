/*
 * Follows one game server at a time through GameSpawnTask. StartGame requests it, either for a
 * member through StartGameManually or from OnAllPlayersReady, and SetGameSpawnTask subscribes to
 * its events. OnGameReady then opens the game, and OnGameOver tells a failed start from a finished
 * match by the state at that moment. ForgetGame only detaches the lobby from the task, while
 * GiveUpGame also ends it.
 */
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

    /// <summary>
    /// Room is also null while the server is still starting, so early requests are refused rather
    /// than kept waiting.
    /// </summary>
    public virtual void HandleGameAccessRequest(IIncommingMessage message)
    {
        if (Room is null)
        {
            message.Respond(Refusals.NoGame, ResponseStatus.Failed);
            return;
        }
        Room.GetAccess(message.Peer, message.AsDictionary(), (access, error) =>
        {
            if (access is null)
                message.Respond(error ?? "Failed to get access to game", ResponseStatus.Failed);
            else
                message.Respond(access, ResponseStatus.Success);
        });
    }

    /// <summary>Makes the lobby follow another game server. The former one is ended.</summary>
    public void SetGameSpawnTask(SpawnTask? task)
    {
        // The current task must be skipped, because GiveUpGame below would end it.
        if (task is null || task == GameSpawnTask)
            return;
        GiveUpGame();
        GameSpawnTask = task;
        task.Ready += OnGameReady;
        task.Over += OnGameOver;
    }

    /// <summary>Requests a game server. Returns false if the request is refused or the lobby has ended.</summary>
    protected virtual bool StartGame()
    {
        if (IsDestroyed)
            return false;
        // Set before the properties are copied for the spawner, so the game server gets this value
        // too. Writing directly skips the notice to members.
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
        // Set before the task's events are subscribed, so that this can't overwrite a state set by
        // OnGameReady or OnGameOver.
        State = LobbyState.StartingGameServer;
        SetGameSpawnTask(task);
        return true;
    }

    protected virtual string GenerateCmdArgs() => $"{Svm.Args.Names.LobbyId} {Id}";

    protected virtual void OnGameServerFinalized()
    {
        if (Room is null)
            BroadcastChatMessage("Game server finalized, but room ID cannot be found", isError: true);
    }

    /// <summary>
    /// Also called when a member leaves, since those who remain may all be ready.
    /// </summary>
    protected virtual void OnAllPlayersReady()
    {
        if (Config.StartGameWhenAllReady && FindIncompleteTeam() is null)
            StartGame();
    }

    protected LobbyTeam? FindIncompleteTeam() => Teams.Values.FirstOrDefault(team => team.PlayerCount < team.MinPlayers);

    private void OnGameReady(SpawnTask game)
    {
        State = LobbyState.GameInProgress;
        OnGameServerFinalized();
    }

    private void OnGameOver(SpawnTask game)
    {
        // Must be read first, as LeaveGame changes the state.
        var wasStarting = State == LobbyState.StartingGameServer;
        ForgetGame();
        LeaveGame(wasStarting ? LobbyState.FailedToStart : LobbyState.GameOver);
        if (wasStarting)
            BroadcastChatMessage(Refusals.FailedStart, isError: true);
    }

    /// <summary>
    /// Ends the current game and its process. Otherwise a single lobby could occupy all game servers one after another.
    /// </summary>
    private void GiveUpGame()
    {
        // Kept in a local because ForgetGame clears the property. Detaching before End keeps
        // OnGameOver from treating this end as that of a current game.
        var game = GameSpawnTask;
        ForgetGame();
        game?.End();
    }

    private void ForgetGame()
    {
        GameSpawnTask?.Ready -= OnGameReady;
        GameSpawnTask?.Over -= OnGameOver;
        GameSpawnTask = null;
    }

    /// <summary>
    /// With PlayAgainEnabled the lobby skips the given end state and can start again at once.
    /// </summary>
    private void LeaveGame(LobbyState end) => State = Config.PlayAgainEnabled ? LobbyState.Preparations : end;

    /// <summary>
    /// Returns the first obstacle found, as text for the member, or null if the game may start.
    /// </summary>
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
        // The game master needn't be ready, since starting the game shows it.
        if (Members.Values.Any(other => !other.IsReady && other != GameMaster))
            return "Not all players are ready";
        if (Members.Count < MinPlayers)
            return $"Not enough players. Need {MinPlayers - Members.Count} more ";
        // The total alone isn't enough: two teams that need 2 players each pass the check above
        // with 4 members, yet a split of 3 and 1 fails here.
        return FindIncompleteTeam() is { } team ? $"Team {team.Name} does not have enough players" : null;
    }
}
