namespace Ironvale.Engine.Multiplayer;

public static partial class NetServer
{
    private static readonly List<NetObject> Spawned = [];
    private static readonly Dictionary<uint, NetObject> ById = [];
    private static uint nextNetId = 1;

    /// <summary>All networked objects, in the order in which they were spawned.</summary>
    public static IReadOnlyList<NetObject> Objects => Spawned;

    public static NetObject? Find(uint netId) => ById.GetValueOrDefault(netId);

    /// <summary>
    /// Puts an object on the network, so that all clients get it. Set it up first: its state is sent with it, including what its
    /// components set in OnServerStart.
    /// </summary>
    /// <param name="what">
    /// An active object with a <see cref="NetObject"/>. The clients must have its template too, unless it is part of the scene.
    /// </param>
    /// <param name="owner">The connection of the client that owns the object; null for the server.</param>
    public static void Spawn(SceneObject what, NetConnection? owner = null)
    {
        var one = what.Require<NetObject>();
        if (!IsActive)
        {
            NetLog.Warning($"[Server] function 'Spawn' called on client for {what.Name}");
            return;
        }
        if (one.NetId != NetObject.None)
        {
            NetLog.Warning($"{one} is on the network already.");
            return;
        }
        one.Join(nextNetId++);
        Spawned.Add(one);
        ById.Add(one.NetId, one);
        Give(one, owner);
        one.StartOnServer();
        Show(one);
        SendOwnership(one.Owner, one, true);
    }

    /// <summary>
    /// Takes an object off the network. The clients remove their copies; the server's object stays and can be used again.
    /// Destroying a networked object does this automatically.
    /// </summary>
    public static void Remove(SceneObject what)
    {
        if (what.Get<NetObject>() is { IsServer: true } one)
            Remove(one);
    }

    internal static void Remove(NetObject one)
    {
        var netId = one.NetId;
        if (!ById.Remove(netId))
            return;
        Spawned.Remove(one);
        one.Leave();
        Release(one);
        Writer.Rewind();
        Writer.BeginMessage(SystemMessage.Removed);
        Writer.WritePacked(netId);
        SendToRemote(Writer, 0);
    }

    /// <summary>
    /// Sends the spawn message, and then the remote calls that the object's components made while they started.
    /// </summary>
    private static void Show(NetObject one)
    {
        if (one.NetId == NetObject.None)
            return;
        if (one.TryWriteSpawn(Writer))
            SendToRemote(Writer, 0);
        one.MarkShown();
    }

    private static void ShowAll(NetConnection connection)
    {
        SendBurst(connection, 0);
        foreach (var one in Spawned)
        {
            if (one.IsShown && one.TryWriteSpawn(Writer))
                connection.Send(Writer);
        }
        SendBurst(connection, 1);
        foreach (var one in connection.Owned)
            SendOwnership(connection, one, true);
        foreach (var player in connection.Players)
            SendPlayer(connection, player);
    }

    private static void SendBurst(NetConnection connection, uint stage)
    {
        Writer.Rewind();
        Writer.BeginMessage(SystemMessage.SpawnBurst);
        Writer.WritePacked(stage);
        connection.Send(Writer);
    }

    private static void SendToRemote(NetWriter message, int channel)
    {
        message.EndMessage();
        foreach (var connection in Open)
        {
            if (connection is { IsReady: true, IsLocal: false })
                connection.Send(message, channel);
        }
    }

    private static void SendFleeting(NetWriter message, NetComponent component)
    {
        var decides = component.Net.OwnerHasAuthority ? component.Net.Owner : null;
        message.EndMessage();
        foreach (var connection in Open)
        {
            if (connection is { IsReady: true, IsLocal: false } && connection != decides && component.IsWantedBy(connection))
                connection.Send(message, component.Channel, mayGetLost: true);
        }
    }

    private static bool HasRemoteClients()
    {
        foreach (var connection in Open)
        {
            if (connection is { IsReady: true, IsLocal: false })
                return true;
        }
        return false;
    }

    private static void SendChanges()
    {
        var isWatched = HasRemoteClients();
        for (var i = 0; i < Spawned.Count; i++)
        {
            var components = Spawned[i].NetComponents;
            for (var index = 0; index < components.Count; index++)
            {
                var component = components[index];
                if (!component.IsDue)
                    continue;
                if (isWatched)
                    SendChanges(component, index);
                component.ClearDirty();
                component.LastSent = Clock.RealTime;
            }
        }
    }

    private static void SendChanges(NetComponent component, int index)
    {
        Writer.Rewind();
        Writer.BeginMessage(SystemMessage.State);
        Writer.WritePacked(component.NetId);
        Writer.WritePacked(index);
        try
        {
            component.WriteState(Writer, initial: false);
            if (component.MayGetLost)
                SendFleeting(Writer, component);
            else
                SendToRemote(Writer, component.Channel);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"state of {component}");
        }
    }
}
