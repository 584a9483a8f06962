/*
 * Sends a client's requests to start, abort and query game servers, and passes each outcome to a
 * callback. Without a connection, the callback gets an error before the method returns; otherwise
 * it runs when the response is handled. A successful request yields the spawn id that the other
 * methods take, and its controller is remembered under that id.
 */
namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>A client's requests for game servers.</summary>
public sealed class SvmSpawnersClient(IClientSocket connection) : SvmBaseClient(connection)
{
    /// <summary>
    /// Holds a controller from the successful response on, even after an abort, so finding one
    /// doesn't mean that its game server still runs.
    /// </summary>
    private readonly Dictionary<int, SpawnRequestController> _localSpawnRequests = [];

    public delegate void AbortSpawnHandler(bool isSuccessful, string? error);

    /// <summary>Exactly one of the arguments is null.</summary>
    public delegate void FinalizationDataHandler(Dictionary<string, string>? data, string? error);

    /// <summary>Requests the start of a game server. An empty region means any.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void RequestSpawn(
        Dictionary<string, string> options,
        string region,
        ClientSpawnRequestCallback callback,
        IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        socket.SendMessage(
            SvmOpCodes.ClientsSpawnRequest,
            new ClientsSpawnRequestPacket { Options = options, Region = region },
            (status, response) =>
            {
                if (status != ResponseStatus.Success)
                {
                    callback(null, response.AsString(Refusals.NoReason));
                    return;
                }
                // The response to a successful request is the spawn id. The controller gets the
                // socket that carried the request, which may differ from Connection.
                var controller = new SpawnRequestController(response.AsInt(), socket, options);
                // Stored before the callback runs, so that the callback can already find it with
                // GetRequestController. If an id comes again, for example from another master
                // server, the newer controller replaces the older one, where Add would throw.
                _localSpawnRequests[controller.SpawnId] = controller;
                callback(controller, null);
            });
    }

    public void AbortSpawn(int spawnId) => AbortSpawn(spawnId, (isSuccessful, error) =>
    {
        if (!isSuccessful)
            Logs.Error(error);
    });

    public void AbortSpawn(int spawnId, AbortSpawnHandler callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (socket.IsConnected)
            socket.SendMessage(
                SvmOpCodes.AbortSpawnRequest, spawnId, Svm.Create.SuccessCallback(callback.Invoke, Refusals.NoReason));
        else
            callback(false, Refusals.NotConnected);
    }

    public void GetFinalizationData(int spawnId, FinalizationDataHandler callback, IClientSocket? connection = null)
    {
        var socket = connection ?? Connection;
        if (!socket.IsConnected)
        {
            callback(null, Refusals.NotConnected);
            return;
        }
        socket.SendMessage(SvmOpCodes.GetSpawnFinalizationData, spawnId, (status, response) =>
        {
            if (status == ResponseStatus.Success)
                callback(new Dictionary<string, string>().FromBytes(response.AsBytes()), null);
            else
                callback(null, response.AsString(Refusals.NoReason));
        });
    }

    /// <summary>
    /// Null unless a request made through this object has succeeded with that id.
    /// </summary>
    public SpawnRequestController? GetRequestController(int spawnId) => _localSpawnRequests.GetValueOrDefault(spawnId);
}
