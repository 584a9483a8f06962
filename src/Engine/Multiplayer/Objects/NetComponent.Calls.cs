namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Remote calls. The constructor declares each method with an id, and keeps the delegate that sends the call:
/// <code>CallFire = ToServer(0x898F6A12, Fire, channel: 4);</code>
/// When the owner's client then calls <c>CallFire(force, direction)</c>, the server runs <c>Fire</c>. A call from a machine
/// that may not make it is logged and does nothing. <see cref="Wire.Default{T}"/> is the format of the arguments. A call with
/// texts or lists also says how many bytes each text may have: <c>longestText: 100</c>. The receiver drops a call with a longer
/// one.
/// </summary>
public abstract partial class NetComponent
{
    private readonly List<RemoteCall> calls = [];

    /// <summary>The connection of the client whose remote call is running; null outside such calls.</summary>
    protected static NetConnection? Caller => NetServer.Caller;

    internal RemoteCall? FindCall(uint id)
    {
        foreach (var call in calls)
        {
            if (call.Id == id)
                return call;
        }
        return null;
    }

    /// <summary>
    /// Declares a method that the owning client calls and the server runs. On a host, which is server and client in one, the call
    /// runs immediately.
    /// </summary>
    protected T ToServer<T>(uint id, T run, int channel = 0, int longestText = 0) where T : Delegate =>
        Add(CallTarget.Server, id, run, channel, longestText);

    /// <summary>Declares a method that the server calls and every client runs, including a host's own.</summary>
    protected T ToClients<T>(uint id, T run, int channel = 0, int longestText = 0) where T : Delegate =>
        Add(CallTarget.AllClients, id, run, channel, longestText);

    /// <summary>
    /// Declares a method that the server calls and every machine runs once: all clients, and also a server without a
    /// client.
    /// </summary>
    /// <param name="id">The method's id in messages.</param>
    /// <param name="run">The method.</param>
    /// <param name="channel">The channel on which the call is sent.</param>
    /// <param name="withoutClient">The method that a server without a client runs instead, if it has less to do.</param>
    /// <param name="longestText">The most bytes of each text among the arguments.</param>
    protected T ToEveryone<T>(uint id, T run, int channel = 0, T? withoutClient = null, int longestText = 0) where T : Delegate =>
        Add(CallTarget.Everyone, id, run, channel, longestText, withoutClient);

    /// <summary>
    /// Declares a method that the server calls and one client runs. Its first argument is a <see cref="NetConnection"/>: the
    /// server passes the connection to the client, and the client's method gets the connection to the server.
    /// </summary>
    protected T ToClient<T>(uint id, T run, int channel = 0, int longestText = 0) where T : Delegate =>
        Add(CallTarget.OneClient, id, run, channel, longestText);

    private T Add<T>(CallTarget target, uint id, T run, int channel, int longestText, T? withoutClient = null)
        where T : Delegate
    {
        var call = RemoteCall.Make(this, target, id, run, channel, longestText, withoutClient);
        calls.Add(call);
        return (T)call.Sender;
    }
}
