namespace Ironvale.Players;

/// <summary>
/// The players' service in a file of this device, for the names and saved games of players who know no master server. Requests are
/// answered on worker threads, in their order.
/// </summary>
internal sealed class OwnFileLink : PlayersLink, IDisposable
{
    private readonly Lock m_gate = new();
    private readonly Visitor m_visitor = new();
    private PlayersService? m_service;
    private Task m_last = Task.CompletedTask;

    public override bool IsConnected => true;

    /// <summary>Returns who is signed in on this device.</summary>
    public Task<GamesUser?> Recognise() => Do(_ => m_visitor.Player);

    /// <summary>Signs a player in by name. The first time, the player's account is created.</summary>
    public Task<GamesUser?> Enter(string name) => Do(service =>
        new SignInRequest(name, "", IsNew: false).Answer(service, m_visitor).Player
            ?? new SignInRequest(name, "", IsNew: true).Answer(service, m_visitor).Player);

    public void Dispose()
    {
        Task all;
        lock (m_gate)
            all = m_last;
        // A failure was already reported to the sender of the request.
        all.ContinueWith(static _ => { }, TaskScheduler.Default).Wait();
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
        var file = new PlayersFile(DataFolder.File("players.db"));
        try
        {
            OlderFiles.TakeOver(file);
            m_visitor.Device = Device.Id;
            if (file.Do(connection => Accounts.OfDevice(connection, m_visitor.Device), isReading: true) is var (user, isSignedIn, _))
                (m_visitor.User, m_visitor.IsSignedIn) = (user, isSignedIn);
            return new PlayersService(file);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }
}
