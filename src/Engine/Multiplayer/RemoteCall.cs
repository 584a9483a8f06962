namespace Ironvale.Engine.Multiplayer;

/// <summary>Who runs a remote call.</summary>
internal enum CallTarget
{
    Server,
    AllClients,
    OneClient,
}

/// <summary>One remote call of one component, known on the wire by its id alone.</summary>
internal abstract class RemoteCall(uint id)
{
    public uint Id { get; } = id;

    /// <summary>Runs a call that has arrived. The reader stands before the arguments.</summary>
    /// <param name="reader">Stands before the arguments.</param>
    /// <param name="sender">On the server: whose client made the call.</param>
    public abstract void Receive(NetReader reader, NetConnection? sender);
}

/// <summary>A remote call with its arguments gathered in one value.</summary>
internal sealed class RemoteCall<T>(
    NetComponent component, CallTarget target, uint id, string name, int channel, WireFormat<T> format, Action<T> run)
    : RemoteCall(id)
{
    private static readonly NetWriter Writer = new();

    /// <summary>Sends the call; on a host, what concerns this peer runs at once and without a message.</summary>
    public void Invoke(T arguments, NetConnection? to = null)
    {
        if (Refusal(to) is { } refusal)
        {
            NetLog.Error(refusal);
            return;
        }
        if (target == CallTarget.Server && NetServer.IsActive)
        {
            RunHere(arguments, NetServer.LocalConnection);
            return;
        }
        if (to is not { IsLocal: true })
            Send(arguments, to);
        if (target == CallTarget.AllClients ? NetServer.HasLocalClient : to is { IsLocal: true })
            RunHere(arguments, null);
    }

    public override void Receive(NetReader reader, NetConnection? sender)
    {
        if (sender is not null == (target == CallTarget.Server))
            Run(format.Read(reader), sender);
        else if (target == CallTarget.Server)
            NetLog.Error($"Command {name} called on client.");
        else
            NetLog.Error($"{(target == CallTarget.AllClients ? "RPC" : "TargetRPC")} {name} called on server.");
    }

    private string? Refusal(NetConnection? to) => target switch
    {
        CallTarget.Server when !NetClient.IsActive => $"Command function {name} called on server.",
        CallTarget.AllClients when !NetServer.IsActive => $"RPC Function {name} called on client.",
        CallTarget.OneClient when !NetServer.IsActive => $"TargetRPC Function {name} called on client.",
        CallTarget.OneClient when to is { IsToServer: true } => $"TargetRPC Function {name} called on connection to server",
        _ => null,
    };

    private void Send(T arguments, NetConnection? to)
    {
        Writer.Rewind();
        Writer.BeginMessage(target == CallTarget.Server ? SystemMessage.CallToServer : SystemMessage.CallToClient);
        Writer.WritePacked(Id);
        Writer.WritePacked(component.NetId);
        format.Write(Writer, arguments);
        Writer.EndMessage();
        if (target == CallTarget.Server)
            NetClient.SendCall(Writer, channel, component.Net, name);
        else
            NetServer.SendCall(Writer, channel, component.Net, to);
    }

    private void Run(T arguments, NetConnection? caller)
    {
        var former = NetServer.Caller;
        NetServer.Caller = caller;
        try
        {
            run(arguments);
        }
        finally
        {
            NetServer.Caller = former;
        }
    }

    // The caller goes on whatever happens in the call, as it would if another machine ran it.
    private void RunHere(T arguments, NetConnection? caller)
    {
        try
        {
            Run(arguments, caller);
        }
        catch (Exception e)
        {
            Log.Exception(e, component);
        }
    }
}
