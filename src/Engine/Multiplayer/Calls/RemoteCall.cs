namespace Ironvale.Engine.Multiplayer;

/// <summary>One remote call of one component, known on the wire by its id alone.</summary>
internal abstract partial class RemoteCall
{
    private static readonly NetWriter Writer = new();
    private static readonly NetReader Reader = new([]);

    private NetComponent component = null!;
    private CallTarget target;
    private string name = "";
    private int channel;
    private NetConnection? to;
    private int argumentsAt;

    // What a server without a client runs instead.
    private RemoteCall? withoutClient;

    public uint Id { get; private set; }

    /// <summary>What the game calls: a delegate of the same type as the method.</summary>
    public abstract Delegate Sender { get; }

    public static RemoteCall Make(
        NetComponent component, CallTarget target, uint id, Delegate run, int channel, Delegate? withoutClient = null)
    {
        var call = Make(run);
        call.component = component;
        call.target = target;
        call.Id = id;
        call.name = run.Method.Name;
        call.channel = channel;
        call.withoutClient = withoutClient is null ? null : Make(withoutClient);
        return call;
    }

    /// <summary>Runs a call that has arrived.</summary>
    /// <param name="reader">Stands before the arguments.</param>
    /// <param name="sender">On the server: whose client made the call.</param>
    public void Receive(NetReader reader, NetConnection? sender)
    {
        if (sender is not null == (target == CallTarget.Server))
            Run(reader, sender);
        else if (target == CallTarget.Server)
            NetLog.Error($"Command {name} called on client.");
        else
            NetLog.Error($"{(target == CallTarget.OneClient ? "TargetRPC" : "RPC")} {name} called on server.");
    }

    /// <summary>Reads the arguments, then runs the method.</summary>
    protected abstract void Run(NetReader reader);

    /// <summary>The writer for the arguments, or null, with a line in the log, where the call may not be made.</summary>
    protected NetWriter? Begin(NetConnection? connection = null)
    {
        if (Refusal(connection) is { } refusal)
        {
            NetLog.Error(refusal);
            return null;
        }
        to = connection;
        Writer.Rewind();
        Writer.BeginMessage(target == CallTarget.Server ? SystemMessage.CallToServer : SystemMessage.CallToClient);
        Writer.WritePacked(Id);
        Writer.WritePacked(component.NetId);
        argumentsAt = Writer.Position;
        return Writer;
    }

    /// <summary>Sends the call. What concerns a host itself runs at once and without a message.</summary>
    protected void End()
    {
        Writer.EndMessage();
        if (target == CallTarget.Server && NetServer.IsActive)
        {
            RunHere(NetServer.LocalConnection);
            return;
        }
        if (target == CallTarget.Server)
            NetClient.SendCall(Writer, channel, component.Net, name);
        else if (to is not { IsLocal: true })
            NetServer.SendCall(Writer, channel, component.Net, to);
        var runsHere = target switch
        {
            CallTarget.Everyone => true,
            CallTarget.AllClients => NetServer.HasLocalClient,
            _ => to is { IsLocal: true },
        };
        if (runsHere)
            RunHere(null);
    }

    private string? Refusal(NetConnection? connection) => target switch
    {
        CallTarget.Server when !NetClient.IsActive => $"Command function {name} called on server.",
        CallTarget.AllClients or CallTarget.Everyone when !NetServer.IsActive => $"RPC Function {name} called on client.",
        CallTarget.OneClient when !NetServer.IsActive => $"TargetRPC Function {name} called on client.",
        CallTarget.OneClient when connection is null => $"TargetRPC Function {name} called without a connection.",
        CallTarget.OneClient when connection.IsToServer => $"TargetRPC Function {name} called on connection to server",
        _ => null,
    };

    // The caller goes on whatever happens in the call, as it would if another machine ran it.
    private void RunHere(NetConnection? caller)
    {
        try
        {
            Reader.Open(Writer.Segment(argumentsAt));
            Run(Reader, caller);
        }
        catch (Exception e)
        {
            Log.Exception(e, component);
        }
    }

    private void Run(NetReader reader, NetConnection? caller)
    {
        var former = NetServer.Caller;
        NetServer.Caller = caller;
        try
        {
            (NetServer.IsActive && !NetServer.HasLocalClient ? withoutClient ?? this : this).Run(reader);
        }
        finally
        {
            NetServer.Caller = former;
        }
    }
}
