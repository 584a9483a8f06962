namespace Ironvale.Engine.Multiplayer;

public static partial class NetClient
{
    /// <summary>
    /// Ends a local player's ownership of its object without a message from the server, which can no longer be reached.
    /// </summary>
    public static void ReleasePlayer(short playerId)
    {
        foreach (var one in Objects)
        {
            if (one.LocalPlayerId == playerId)
            {
                SetOwned(one, false);
                return;
            }
        }
    }

    /// <summary>Sends a remote call to the server, for an object that this client owns.</summary>
    internal static void SendCall(NetWriter message, int channel, NetObject one, string name)
    {
        if (ReadyConnection is not { } connection)
            NetLog.Warning($"{name} isn't sent: the client has no server.");
        else if (!connection.Owned.Contains(one))
            NetLog.Warning($"{name} isn't sent: this client doesn't own {one}.");
        else
            connection.Send(message, channel);
    }

    internal static void HandleSystem(NetMessage message)
    {
        var reader = message.Reader;
        switch (message.Id)
        {
            case SystemMessage.SpawnBurst:
                HandleBurst(reader.ReadPacked());
                break;
            case SystemMessage.Spawned:
                HandleSpawned(reader);
                break;
            case SystemMessage.Removed:
                Remove(reader.ReadPacked());
                break;
            case SystemMessage.State when FindNamed(reader) is { } one:
                HandleState(one, reader);
                break;
            case SystemMessage.Ownership when FindNamed(reader) is { } one:
                SetOwned(one, reader.ReadBool());
                break;
            case SystemMessage.PlayerObject when FindNamed(reader) is { } one:
                HandlePlayer(one, (short)reader.ReadPackedInt());
                break;
            case SystemMessage.CallToClient or SystemMessage.CallToServer:
                HandleCall(reader);
                break;
        }
    }

    /// <summary>
    /// Reads an object's number and finds the object. Null if this client couldn't create it or has destroyed it.
    /// </summary>
    private static NetObject? FindNamed(NetReader reader)
    {
        var netId = reader.ReadPacked();
        var one = Shown.GetValueOrDefault(netId);
        if (one is null)
            NetLog.Debug($"Dropped a message about object {netId}, which this client doesn't have.");
        return one;
    }

    private static void HandleState(NetObject one, NetReader reader)
    {
        var index = reader.ReadPacked();
        if (index >= one.NetComponents.Count)
            throw new MalformedMessageException($"{one} has no component {index}");
        one.NetComponents[(int)index].ReadState(reader, initial: false);
    }

    private static void HandleCall(NetReader reader)
    {
        var id = reader.ReadPacked();
        FindNamed(reader)?.FindCall(id)?.Receive(reader, sender: null);
    }

    private static void HandlePlayer(NetObject one, short playerId)
    {
        SetOwned(one, true);
        Connection!.Add(new NetPlayer(playerId, one));
        one.StartAsPlayer(playerId);
    }

    private static void SetOwned(NetObject one, bool owns)
    {
        if (owns)
        {
            Connection?.Add(one);
        }
        else
        {
            Connection?.Remove(one);
            one.LocalPlayerId = -1;
        }
        one.UpdateAuthority();
    }

    /// <summary>
    /// Ends the ownership of all objects after a reconnection. The server then tells again what this client owns.
    /// </summary>
    private static void ReleaseOwned()
    {
        foreach (var one in Shown.Values.ToArray())
        {
            if (one.HasAuthority || one.IsLocalPlayer)
                SetOwned(one, false);
        }
    }
}
