namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Remote calls. A constructor names each method once, with its id, and keeps the sending side that it gets:
/// <code>CallFire = ToServer(0x898F6A12, Fire, channel: 4);</code>
/// after which <c>CallFire(force, direction)</c> on the owner's client runs <c>Fire</c> on the server. On the wrong side the
/// call is logged and does nothing.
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

    /// <summary>A call that the owner's client makes and the server runs.</summary>
    protected Action ToServer(uint id, Action run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, CallFormats.None, _ => run());
        return () => call.Invoke(default);
    }

    protected Action<A> ToServer<A>(uint id, Action<A> run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, Wire.Default<A>(), run);
        return a => call.Invoke(a);
    }

    protected Action<A, B> ToServer<A, B>(uint id, Action<A, B> run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, CallFormats.Of<A, B>(), v => run(v.Item1, v.Item2));
        return (a, b) => call.Invoke((a, b));
    }

    protected Action<A, B, C> ToServer<A, B, C>(uint id, Action<A, B, C> run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, CallFormats.Of<A, B, C>(), v => run(v.Item1, v.Item2, v.Item3));
        return (a, b, c) => call.Invoke((a, b, c));
    }

    protected Action<A, B, C, D, E> ToServer<A, B, C, D, E>(uint id, Action<A, B, C, D, E> run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, CallFormats.Of<A, B, C, D, E>(),
            v => run(v.Item1, v.Item2, v.Item3, v.Item4, v.Item5));
        return (a, b, c, d, e) => call.Invoke((a, b, c, d, e));
    }

    protected Action<A, B, C, D, E, F> ToServer<A, B, C, D, E, F>(uint id, Action<A, B, C, D, E, F> run, int channel = 0)
    {
        var call = Add(CallTarget.Server, id, run, channel, CallFormats.Of<A, B, C, D, E, F>(),
            v => run(v.Item1, v.Item2, v.Item3, v.Item4, v.Item5, v.Item6));
        return (a, b, c, d, e, f) => call.Invoke((a, b, c, d, e, f));
    }

    /// <summary>A call that the server makes and every client runs, a host's own included.</summary>
    protected Action ToClients(uint id, Action run, int channel = 0)
    {
        var call = Add(CallTarget.AllClients, id, run, channel, CallFormats.None, _ => run());
        return () => call.Invoke(default);
    }

    protected Action<A> ToClients<A>(uint id, Action<A> run, int channel = 0)
    {
        var call = Add(CallTarget.AllClients, id, run, channel, Wire.Default<A>(), run);
        return a => call.Invoke(a);
    }

    protected Action<A, B> ToClients<A, B>(uint id, Action<A, B> run, int channel = 0)
    {
        var call = Add(CallTarget.AllClients, id, run, channel, CallFormats.Of<A, B>(), v => run(v.Item1, v.Item2));
        return (a, b) => call.Invoke((a, b));
    }

    protected Action<A, B, C> ToClients<A, B, C>(uint id, Action<A, B, C> run, int channel = 0)
    {
        var call = Add(CallTarget.AllClients, id, run, channel, CallFormats.Of<A, B, C>(), v => run(v.Item1, v.Item2, v.Item3));
        return (a, b, c) => call.Invoke((a, b, c));
    }

    protected Action<A, B, C, D> ToClients<A, B, C, D>(uint id, Action<A, B, C, D> run, int channel = 0)
    {
        var call = Add(CallTarget.AllClients, id, run, channel, CallFormats.Of<A, B, C, D>(),
            v => run(v.Item1, v.Item2, v.Item3, v.Item4));
        return (a, b, c, d) => call.Invoke((a, b, c, d));
    }

    /// <summary>A call that the server makes and one client runs.</summary>
    protected Action<NetConnection, A> ToClient<A>(uint id, Action<A> run, int channel = 0)
    {
        var call = Add(CallTarget.OneClient, id, run, channel, Wire.Default<A>(), run);
        return (to, a) => call.Invoke(a, to);
    }

    protected Action<NetConnection, A, B, C, D> ToClient<A, B, C, D>(uint id, Action<A, B, C, D> run, int channel = 0)
    {
        var call = Add(CallTarget.OneClient, id, run, channel, CallFormats.Of<A, B, C, D>(),
            v => run(v.Item1, v.Item2, v.Item3, v.Item4));
        return (to, a, b, c, d) => call.Invoke((a, b, c, d), to);
    }

    private RemoteCall<T> Add<T>(CallTarget target, uint id, Delegate method, int channel, WireFormat<T> format, Action<T> run)
    {
        var call = new RemoteCall<T>(this, target, id, method.Method.Name, channel, format, run);
        calls.Add(call);
        return call;
    }
}
