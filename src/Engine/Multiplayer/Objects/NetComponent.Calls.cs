namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Remote calls. A constructor names each method once, with its id, and keeps the sending side that it gets:
/// <code>CallFire = ToServer(0x898F6A12, Fire, channel: 4);</code>
/// after which <c>CallFire(force, direction)</c> on the owner's client runs <c>Fire</c> on the server. On the wrong side the
/// call is logged, by the method's name, and does nothing. Each argument travels as <see cref="Wire.Default{T}"/> says.
/// </summary>
public abstract partial class NetComponent
{
    private readonly List<RemoteCall> calls = [];

    /// <summary>While a call to the server runs: the connection whose client made it.</summary>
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
    /// A call that the owner's client makes and the server runs; a host runs it at once, for its own objects too.
    /// </summary>
    protected T ToServer<T>(uint id, T run, int channel = 0) where T : Delegate =>
        Add(CallTarget.Server, id, run, channel);

    /// <summary>A call that the server makes and every client runs, a host's own included.</summary>
    protected T ToClients<T>(uint id, T run, int channel = 0) where T : Delegate =>
        Add(CallTarget.AllClients, id, run, channel);

    /// <summary>
    /// A call that the server makes and every peer runs once: all clients, and the server too if it has none of its own.
    /// </summary>
    /// <param name="id">Of the method.</param>
    /// <param name="run">The method.</param>
    /// <param name="channel">On which the call travels.</param>
    /// <param name="withoutClient">What a server without a client runs instead, if there is less to do.</param>
    protected T ToEveryone<T>(uint id, T run, int channel = 0, T? withoutClient = null) where T : Delegate =>
        Add(CallTarget.Everyone, id, run, channel, withoutClient);

    /// <summary>
    /// A call that the server makes and one client runs. The method's first argument is a <see cref="NetConnection"/>: for the
    /// caller the client's, for the method the one to the server.
    /// </summary>
    protected T ToClient<T>(uint id, T run, int channel = 0) where T : Delegate =>
        Add(CallTarget.OneClient, id, run, channel);

    private T Add<T>(CallTarget target, uint id, T run, int channel, T? withoutClient = null) where T : Delegate
    {
        var call = RemoteCall.Make(this, target, id, run, channel, withoutClient);
        calls.Add(call);
        return (T)call.Sender;
    }
}
