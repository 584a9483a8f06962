namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A method of a networked component that can be called from another machine. Messages contain its id instead of its name.
/// </summary>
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
    private int longestText;

    // The method that a server runs instead if its process has no client.
    private RemoteCall? withoutClient;

    public uint Id { get; private set; }

    /// <summary>The delegate that the game calls to send the call. It has the same type as the method.</summary>
    public abstract Delegate Sender { get; }

    public static RemoteCall Make(
        NetComponent component, CallTarget target, uint id, Delegate run, int channel, int longestText, Delegate? withoutClient)
    {
        if (longestText == 0 && Array.Exists(run.GetType().GetGenericArguments(), HasTexts))
        {
            throw new ArgumentException(
                $"{component.GetType().Name}.{run.Method.Name} has a text or a list among its arguments: say with longestText "
                    + "how many bytes each text may have.");
        }
        var call = Make(run);
        call.component = component;
        call.target = target;
        call.Id = id;
        call.name = run.Method.Name;
        call.channel = channel;
        call.longestText = longestText;
        call.withoutClient = withoutClient is null ? null : Make(withoutClient);
        return call;
    }

    /// <summary>Runs a call that another machine has sent.</summary>
    /// <param name="reader">The message, positioned at the arguments.</param>
    /// <param name="sender">On the server, the connection of the client that made the call.</param>
    public void Receive(NetReader reader, NetConnection? sender)
    {
        if (sender is not null == (target == CallTarget.Server))
            Run(reader, sender);
        else if (target == CallTarget.Server)
            NetClient.Connection?.Blame($"Command {name} called on client.", NetLogLevel.Error);
        else
            sender!.Blame(
                $"{(target == CallTarget.OneClient ? "TargetRPC" : "RPC")} {name} called on server.", NetLogLevel.Error);
    }

    /// <summary>Reads the arguments and runs the method.</summary>
    protected abstract void Run(NetReader reader);

    /// <summary>
    /// Returns the writer for the arguments. If this machine may not make the call, logs an error and returns null.
    /// </summary>
    protected NetWriter? Begin(NetConnection? connection = null)
    {
        if (Refusal(connection) is { } refusal)
        {
            NetLog.Error(refusal);
            return null;
        }
        to = connection ?? (target == CallTarget.AllClients ? NetServer.OnlyListener : null);
        Writer.Rewind();
        Writer.BeginMessage(target == CallTarget.Server ? SystemMessage.CallToServer : SystemMessage.CallToClient);
        Writer.WritePacked(Id);
        Writer.WritePacked(component.NetId);
        argumentsAt = Writer.Position;
        return Writer;
    }

    /// <summary>
    /// Sends the call. If this process is among the receivers, the call runs here immediately, without a message.
    /// </summary>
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
            CallTarget.AllClients => NetServer.HasLocalClient && to is null or { IsLocal: true },
            _ => to is { IsLocal: true },
        };
        if (runsHere)
            RunHere(null);
    }

    private static bool HasTexts(Type type) => type == typeof(string) || type.IsArray;

    private string? Refusal(NetConnection? connection) => target switch
    {
        CallTarget.Server when !NetClient.IsActive => $"Command function {name} called on server.",
        CallTarget.AllClients or CallTarget.Everyone when !NetServer.IsActive => $"RPC Function {name} called on client.",
        CallTarget.OneClient when !NetServer.IsActive => $"TargetRPC Function {name} called on client.",
        CallTarget.OneClient when connection is null => $"TargetRPC Function {name} called without a connection.",
        CallTarget.OneClient when connection.IsToServer => $"TargetRPC Function {name} called on connection to server",
        _ => null,
    };

    // Exceptions are logged and not passed to the caller, as if another machine ran the call.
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
        reader.LongestText = longestText;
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
