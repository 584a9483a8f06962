namespace Ironvale.Players;

/// <summary>
/// The players' service in a file of this device, or in one that several devices share. Requests are answered on worker threads,
/// in their order.
/// </summary>
internal sealed class OwnFileLink : PlayersLink, IDisposable
{
    // How often a shared file is searched for changes by other processes, in milliseconds.
    private const int Period = 500;

    private readonly string m_path;
    private readonly bool m_isShared;
    private readonly Lock m_gate = new();
    private readonly Visitor m_visitor = new();
    private readonly Timer? m_timer;
    private PlayersService? m_service;
    private Task m_last = Task.CompletedTask;

    public OwnFileLink(string path, bool isShared)
    {
        m_path = path;
        m_isShared = isShared;
        if (isShared)
            m_timer = new Timer(_ => TellChanged(), null, Period, Period);
    }

    public override bool IsConnected => true;

    /// <summary>Opens the file and returns who used it last on this device. Throws if it can't be opened.</summary>
    public EnterRequest.Known Open() => Recognise().GetAwaiter().GetResult();

    /// <summary>Returns who is signed in on this device.</summary>
    public Task<EnterRequest.Known> Recognise() => Do(_ => new EnterRequest.Known(m_visitor.Player, m_visitor.User));

    /// <summary>Signs a player in by name. The first time, the player's account is created.</summary>
    public Task<GamesUser?> Enter(string name) => Do(service =>
        new SignInRequest(name, "", IsNew: false).Answer(service, m_visitor).Player
            ?? new SignInRequest(name, "", IsNew: true).Answer(service, m_visitor).Player);

    /// <summary>Waits until all requests are answered.</summary>
    public void Wait()
    {
        Task all;
        lock (m_gate)
            all = m_last;
        // A failure was already reported to the sender of the request.
        all.ContinueWith(static _ => { }, TaskScheduler.Default).Wait();
    }

    public void Dispose()
    {
        m_timer?.Dispose();
        Wait();
        m_service?.Dispose();
    }

    internal override Task<T> Ask<T>(PlayersRequest<T> request) => Do(service => request.Answer(service, m_visitor));

    private Task<T> Do<T>(Func<PlayersService, T> work)
    {
        lock (m_gate)
        {
            var mine = m_last.ContinueWith(_ => work(m_service ??= OpenFile()), TaskScheduler.Default);
            m_last = mine;
            return mine;
        }
    }

    private PlayersService OpenFile()
    {
        var file = new PlayersFile(m_path, m_isShared);
        try
        {
            if (!m_isShared)
                OlderFiles.TakeOver(file);
            m_visitor.Device = Device.Id;
            (m_visitor.Player, m_visitor.User) = file.Do(
                connection => EnterRequest.Recognise(connection, m_visitor.Device), isReading: true);
            return new PlayersService(file);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }
}
