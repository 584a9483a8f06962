namespace Ironvale.Peers;

/// <summary>
/// One simulated device of a test. Code that it runs uses its own copy of the game's types and the test's. Numbers, texts,
/// tuples, enumerations and records can be passed to it and back; objects of the game and the test itself can't.
/// </summary>
public sealed class Peer : IDisposable
{
    // The loaded copies of the program that the devices of earlier tests have used. They are used again because their code is
    // already compiled.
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

    /// <summary>The cable that connects this device to the network.</summary>
    public SimulatedCable Cable { get; } = new();

    /// <summary>The warnings and errors that this device has logged.</summary>
    public IReadOnlyList<string> Complaints => complaints;

    /// <summary>Runs code on this device. Local variables that the code changes have their new values afterwards.</summary>
    public void Do(Action work) => Run(work);

    /// <summary>Runs code on this device and returns its result.</summary>
    public T Get<T>(Func<T> question) => (T)Crossing.Translate(Run(question), typeof(T), null)!;

    /// <summary>Ends the game that runs on this device.</summary>
    public void Dispose()
    {
        Do(() => Inside.End());
        Free.Push(context);
    }

    /// <summary>
    /// The processor time of this device's longest frame in milliseconds, since this was last set to 0. Other work on the machine
    /// doesn't count.
    /// </summary>
    public double LongestFrame { get; set; }

    public override string ToString() => Name;

    internal void Step(double seconds)
    {
        var start = ThreadTime.Milliseconds;
        step(seconds);
        LongestFrame = Math.Max(LongestFrame, ThreadTime.Milliseconds - start);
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
