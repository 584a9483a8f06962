using System.Collections.Concurrent;
using System.Diagnostics;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// The default server socket, which listens for websockets. Connections run on background tasks; new connections,
/// messages and ends are reported on the main thread.
/// </summary>
public class ServerSocketWsWisp : BaseServerSocket, IUpdatable
{
    // The longest time for handling messages in one frame of the game loop: 10 milliseconds, in ticks of the stopwatch.
    private static readonly long LongestPass = Stopwatch.Frequency / 100;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(ServerSocketWsWisp));

    private readonly ConcurrentQueue<WsService> _withMessages = new();
    private WebSocketServerWisp? _server;
    private readonly HashSet<WsService> _openConnections = [];
    private double _nextCheck;
    private double _computed;

    public override bool IsListening => _server is not null;

    public override void Listen(int port)
    {
        Stop();
        var server = new WebSocketServerWisp();
        server.AddWebSocketService(WebsocketTerms.Path, () => new WsService(this));
        try
        {
            server.Listen(port);
        }
        catch (InvalidOperationException e)
        {
            Logger.Error(e.Message);
            return;
        }
        _server = server;
        SvTimer.Instance.ApplicationQuit += Stop;
        SvUpdateRunner.Add(this);
    }

    public override void Stop()
    {
        if (_server is null)
            return;
        _server.Dispose();
        _server = null;
        SvTimer.Instance.ApplicationQuit -= Stop;
    }

    /// <summary>Runs an action on the main thread, at the start of a later frame. Any thread may call it.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void ExecuteOnUpdate(Action action) => GameLoop.Post(action);

    void IUpdatable.Update()
    {
        _server?.LetIn();
        HandOnMessages();
        CheckProgress();
        if (!IsListening && _openConnections.Count == 0)
            SvUpdateRunner.Remove(this);
    }

    protected internal virtual PeerWsServerWisp MakePeer(WsService session) => new(session);

    protected void CloseAll(string reason)
    {
        foreach (var service in _openConnections)
            service.Close(reason);
    }

    /// <summary>
    /// Returns how many milliseconds the main thread has computed since the last call, or since it began to handle messages in this
    /// frame.
    /// </summary>
    internal double TakeComputingTime()
    {
        var before = _computed;
        _computed = ThreadTime.Milliseconds;
        return _computed - before;
    }

    internal void Enqueue(WsService service, bool isUrgent)
    {
        _withMessages.Enqueue(service);
        if (isUrgent)
            GameLoop.WakeUp();
    }

    internal void Announce(WsService service) => GameLoop.Post(() =>
    {
        _openConnections.Add(service);
        SvTimer.Instance.StartRoutine(service.Peer.SendDelayedMessages());
        RaiseConnected(service.Peer);
        service.Begin();
    });

    /// <summary>Reports the end of a connection, after its last messages.</summary>
    internal void Remove(WsService service) => GameLoop.Post(() =>
    {
        service.HasEnded = true;
        service.Report();
    });

    private void HandOnMessages()
    {
        if (_withMessages.IsEmpty)
            return;
        TakeComputingTime();
        var end = Stopwatch.GetTimestamp() + LongestPass;
        // A connection that is reported again during the loop waits for the next frame. Otherwise a busy one could keep
        // the loop running.
        for (var left = _withMessages.Count; left > 0 && _withMessages.TryDequeue(out var service); left--)
        {
            if (!service.HandOn())
                service.Report(isUrgent: !service.IsWaiting);
            else if (service.HasEnded && _openConnections.Remove(service))
                TellEnd(service);
            if (Stopwatch.GetTimestamp() < end)
                continue;
            GameLoop.WakeUp();
            return;
        }
    }

    private void TellEnd(WsService service)
    {
        service.SettleUp();
        var peer = service.Peer;
        Guard.Call(peer, static gone => gone.ReportEnd());
        RaiseDisconnected(peer);
        peer.Dispose();
    }

    private void CheckProgress()
    {
        if (Clock.RealTime < _nextCheck)
            return;
        _nextCheck = Clock.RealTime + 1;
        foreach (var service in _openConnections)
            service.CheckProgress();
    }
}
