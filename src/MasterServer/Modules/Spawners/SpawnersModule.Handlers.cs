using System.Globalization;
using Ironvale.MasterServer.Modules.Games;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// Handles the messages of clients, of game servers, and of spawners, the programs that start game servers.
/// </summary>
public partial class SpawnersModule
{
    private const int MostWrongCodes = 3;

    // The largest number of addresses in the following set. Without a limit, strangers with many addresses could fill the memory.
    private const int MostRefusedHomes = 1000;

    // The addresses of refused spawners. A refused spawner is often restarted every few seconds, so it is logged only once.
    private readonly HashSet<string> _refusedHomes = [];

    protected virtual void HandlerRegisterSpawner(IIncommingMessage message)
    {
        _refusedHomes.Remove(HomeOf(message.Peer));
        var spawner = CreateSpawner(message.Peer, message.Deserialize(new SpawnerOptions()));
        message.Respond(spawner.SpawnerId, ResponseStatus.Success);
    }

    protected virtual void HandleRegisterSpawnedProcess(IIncommingMessage message)
    {
        var data = message.Deserialize(new RegisterSpawnedProcessPacket());
        if (GetSpawnTask(data.SpawnId) is not { } task)
        {
            message.Respond("Invalid spawn task", ResponseStatus.Failed);
            Complain(message.Peer, "Process tried to register to an unknown task");
            CountWrongCode(message.Peer, null);
            return;
        }
        if (task.UniqueCode != data.SpawnCode)
        {
            message.Respond("Unauthorized", ResponseStatus.Unauthorized);
            Complain(message.Peer, "Spawned process tried to register, but failed due to mismaching unique code");
            CountWrongCode(message.Peer, task);
            return;
        }
        if (task.IsOver)
        {
            message.Respond("This game server isn't needed any more", ResponseStatus.Failed);
            return;
        }
        task.OnRegistered(message.Peer);
        Trust(message.Peer, task);
        SpawnedProcessRegistered?.Invoke(task, message.Peer);
        message.Respond(task.Properties.ToBytes(), ResponseStatus.Success);
    }

    protected virtual void HandleCompleteSpawnProcess(IIncommingMessage message)
    {
        var data = message.Deserialize(new SpawnFinalizationPacket());
        if (GetSpawnTask(data.SpawnId) is not { } task)
        {
            message.Respond("Invalid spawn task", ResponseStatus.Failed);
            Complain(message.Peer, "Process tried to complete to an unknown task");
            return;
        }
        if (task.RegisteredPeer != message.Peer)
        {
            message.Respond("Unauthorized", ResponseStatus.Unauthorized);
            Complain(
                message.Peer,
                "Spawned process tried to complete spawn task, but it's not the same peer who registered to the task");
            return;
        }
        task.OnFinalized(data, FindRoom(message.Peer, data));
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleProcessStarted(IIncommingMessage message) => FindOwnTask(message)?.OnProcessStarted();

    protected virtual void HandleProcessKilled(IIncommingMessage message) => FindOwnTask(message)?.OnProcessKilled();

    protected virtual void HandleClientsSpawnRequest(IIncommingMessage message)
    {
        var data = message.Deserialize(new ClientsSpawnRequestPacket());
        var peer = message.Peer;
        if (!CanClientSpawn(peer, data))
        {
            message.Respond("Unauthorized", ResponseStatus.Unauthorized);
            return;
        }
        if (peer.GetProperty(SvmPropCodes.ClientSpawnRequest) is SpawnTask { IsDoneStartingProcess: false })
        {
            message.Respond("You already have an active request", ResponseStatus.Failed);
            return;
        }
        if (Spawn(data.Options, data.Region, "") is not { } task)
        {
            message.Respond("All the servers are busy. Try again later", ResponseStatus.Failed);
            return;
        }
        task.Requester = peer;
        peer.SetProperty(SvmPropCodes.ClientSpawnRequest, task);
        task.StatusChanged += status =>
            peer.SendMessage(SvmOpCodes.SpawnRequestStatusChange, new SpawnStatusUpdatePacket
            {
                SpawnId = task.SpawnId,
                Status = status,
            });
        message.Respond(task.SpawnId, ResponseStatus.Success);
    }

    protected virtual void HandleGetCompletionData(IIncommingMessage message)
    {
        if (GetSpawnTask(message.AsInt()) is not { } task)
            message.Respond("Invalid request", ResponseStatus.Failed);
        else if (task.Requester != message.Peer)
            message.Respond("You're not the requester", ResponseStatus.Unauthorized);
        else if (task.FinalizationPacket is null)
            message.Respond("Task has no completion data", ResponseStatus.Failed);
        else
            message.Respond(task.FinalizationPacket.FinalizationData.ToBytes(), ResponseStatus.Success);
    }

    private void HandleAbortSpawnRequest(IIncommingMessage message)
    {
        if (message.Peer.GetProperty(SvmPropCodes.ClientSpawnRequest) is not SpawnTask task)
        {
            message.Respond("There's nothing to abort", ResponseStatus.Failed);
            return;
        }
        if (task.Status == SpawnStatus.Finalized)
        {
            message.Respond("You can't abort a completed request", ResponseStatus.Failed);
            return;
        }
        var isEarly = task.Status <= SpawnStatus.None;
        task.End();
        if (isEarly)
            message.Respond("Already aborting", ResponseStatus.Success);
        else
            message.Respond(ResponseStatus.Success);
    }

    private void HandleSpawnedProcessesCount(IIncommingMessage message)
    {
        var data = message.Deserialize(new IntPairPacket());
        if (Spawners.TryGetValue(data.A, out var spawner) && spawner.Peer == message.Peer)
            spawner.UpdateProcessesCount(data.B);
    }

    private static string HomeOf(IPeer peer) => peer is BasePeer { Address.Length: > 0 } known ? known.Address : "this machine";

    private void ReportRefused(IPeer peer)
    {
        if (_refusedHomes.Count == MostRefusedHomes)
            _refusedHomes.Clear();
        if (_refusedHomes.Add(HomeOf(peer)))
            Complain(peer, $"A spawner at {HomeOf(peer)} is refused: it hasn't shown a valid key.");
    }

    private static void Complain(IPeer peer, string text)
    {
        if (peer.MayComplain())
            Logger.Error(text);
    }

    /// <summary>
    /// Finds the task (the request for a game server) to which a spawner's report belongs. Reports from other connections are
    /// ignored.
    /// </summary>
    private SpawnTask? FindOwnTask(IIncommingMessage message) =>
        GetSpawnTask(message.AsInt()) is { } task && task.Spawner.Peer == message.Peer ? task : null;

    /// <summary>
    /// Counts a wrong code with which a client tried to register as a game server. After several the client is disconnected; if
    /// the last one was for a task that this client requested itself, the task is aborted too. Tasks of others go on; otherwise
    /// any client could end them.
    /// </summary>
    private static void CountWrongCode(IPeer peer, SpawnTask? task)
    {
        if (peer.GetExtension<PeerSecurityExtension>() is not { } security || ++security.WrongCodes < MostWrongCodes)
            return;
        if (task?.Requester == peer)
            task.End();
        peer.Disconnect("Wrong spawn codes");
    }

    /// <summary>
    /// Gives the process of a task the permissions of a game server. A further process that shows the same code doesn't get them.
    /// </summary>
    private void Trust(IPeer peer, SpawnTask task)
    {
        if (task.RegisteredPeer == peer && peer.GetExtension<PeerSecurityExtension>() is { } security)
            security.PermissionLevel = Math.Max(security.PermissionLevel, SpawnedProcessPermissionLevel);
    }

    /// <summary>The room that a game server has registered and names in its message; null if there is none.</summary>
    private RegisteredRoom? FindRoom(IPeer gameServer, SpawnFinalizationPacket packet) =>
        int.TryParse(packet.FinalizationData.GetValueOrDefault(SvmDictKeys.RoomId), CultureInfo.InvariantCulture, out var id)
            && Server!.GetModule<RoomsModule>()?.GetRoom(id) is { } room && room.Peer == gameServer
            ? room
            : null;
}
