namespace Ironvale.Peers;

/// <summary>
/// One machine of a test. What it is given to do runs with its own copy of every type, the test's own included: take numbers,
/// texts, tuples, enumerations and records in and out, but neither objects of the game nor the test itself.
/// </summary>
public sealed class Peer : IDisposable
{
    // A world can begin anew, so a machine that one test has finished with serves the next one, already compiled.
    private static readonly Stack<PeerContext> Free = [];

    private readonly PeerContext context = Free.TryPop(out var free) ? free : new PeerContext();
    private readonly List<string> complaints = [];
    private readonly Action<double> step;
    private string? failure;

    internal Peer(string name, SimulatedNetwork network, int seed)
    {
        Name = name;
        var cable = Cable;
        var openPort = () => network.Open(cable);
        Action<string, string, bool> report = Report;
        step = Get(() => Inside.Begin(seed, openPort, report));
    }

    public string Name { get; }

    /// <summary>What joins it to the network.</summary>
    public SimulatedCable Cable { get; } = new();

    /// <summary>Warnings and errors that it has logged.</summary>
    public IReadOnlyList<string> Complaints => complaints;

    /// <summary>Runs something on this peer. Local variables that it changes are changed afterwards.</summary>
    public void Do(Action work) => Run(work);

    /// <summary>Asks this peer for something.</summary>
    public T Get<T>(Func<T> question) => (T)Crossing.Translate(Run(question), typeof(T), null)!;

    /// <summary>Ends this machine's world.</summary>
    public void Dispose()
    {
        Do(() => Inside.End());
        Free.Push(context);
    }

    public override string ToString() => Name;

    internal void Step(double seconds)
    {
        step(seconds);
        if (failure is { } text)
        {
            failure = null;
            throw new PeerException($"{Name} logged an exception: {text}");
        }
    }

    private object? Run(Delegate work)
    {
        try
        {
            return Crossing.Run(work, context);
        }
        catch (Exception e) when (e is not PeerException)
        {
            throw new PeerException($"{Name}: {e.Message}", e);
        }
    }

    private void Report(string text, string stackTrace, bool isException)
    {
        complaints.Add(text);
        if (isException)
            failure ??= $"{text}{Environment.NewLine}{stackTrace}";
    }
}
