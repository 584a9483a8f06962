namespace Ironvale.Engine.Multiplayer;

public static partial class NetServer
{
    /// <summary>The connection of the client whose remote call is running; null outside such calls.</summary>
    internal static NetConnection? Caller { get; set; }

    /// <summary>
    /// The client that alone receives the calls to all clients at the moment; null when all clients receive them.
    /// </summary>
    internal static NetConnection? OnlyListener { get; private set; }

    /// <summary>
    /// Runs code whose remote calls to all clients are sent to one client only, because it wasn't ready when the others received
    /// them.
    /// </summary>
    public static void TellOnly(NetConnection client, Action calls)
    {
        OnlyListener = client;
        try
        {
            calls();
        }
        finally
        {
            OnlyListener = null;
        }
    }

    /// <summary>
    /// Sends a remote call to one client, or to all if <paramref name="to"/> is null. If the object hasn't been sent to the
    /// clients yet, the call is sent after it.
    /// </summary>
    internal static void SendCall(NetWriter message, int channel, NetObject one, NetConnection? to)
    {
        if (!one.IsShown)
            one.Hold(message, channel, to);
        else if (to is not null)
            to.Send(message, channel);
        else
            SendToRemote(message, channel);
    }

    internal static void HandleSystem(NetMessage message)
    {
        if (message.Id == SystemMessage.Ready)
        {
            message.Connection.WantsToSee = true;
            LetSee(message.Connection);
            return;
        }
        if (!Admits(message.Connection))
            return;
        switch (message.Id)
        {
            case SystemMessage.PlayerWanted:
                HandlePlayerWanted(message);
                break;
            case SystemMessage.CallToServer or SystemMessage.CallToClient:
                HandleCall(message);
                break;
            default:
                throw new MalformedMessageException("a client can't send this");
        }
    }

    internal static bool Admits(NetConnection connection) =>
        connection.IsLocal || !session.IsAlive() || session.Admits(connection);

    /// <summary>Sends all objects to a client, once its scene has been loaded and it has been admitted.</summary>
    private static void LetSee(NetConnection connection)
    {
        if (connection is { WantsToSee: true, IsReady: false } && Admits(connection))
            MakeReady(connection);
    }

    internal static void MakeReady(NetConnection connection)
    {
        if (connection.IsReady)
            return;
        connection.IsReady = true;
        if (!connection.IsLocal)
            ShowAll(connection);
        if (session.IsAlive())
            session.OnServerReady(connection);
    }

    private static void HandlePlayerWanted(NetMessage message)
    {
        var playerId = (short)message.Reader.ReadPackedInt();
        if (session.IsAlive())
            session.OnPlayerWanted(message.Connection, playerId, message.Reader.BytesLeft > 0 ? message.Reader : null);
    }

    private static void HandleCall(NetMessage message)
    {
        var id = message.Reader.ReadPacked();
        var netId = message.Reader.ReadPacked();
        if (Find(netId) is not { } one)
        {
            // A client may still call an object that was just removed, but not one that never existed.
            if (netId >= nextNetId)
                throw new MalformedMessageException($"there is no object {netId}");
            return;
        }
        if (message.Connection != one.Owner)
            throw new MalformedMessageException($"the sender doesn't own {one}");
        if (one.FindCall(id) is not { } call)
            throw new MalformedMessageException($"{one} has no call {id:x8}");
        call.Receive(message.Reader, message.Connection);
    }
}
