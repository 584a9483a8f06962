namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A player's profile on the master server and on game servers.</summary>
public class ObservableServerProfile(string username, IPeer? clientPeer = null) : ObservableProfile, IDisposable
{
    /// <summary>Raised after a change, after the events of the base class.</summary>
    public event Action<ObservableServerProfile>? ModifiedInServer;

    public event Action<ObservableServerProfile>? Disposed;

    public string Username { get; } = username;

    /// <summary>The player's connection to the master server; null on game servers.</summary>
    public IPeer? ClientPeer { get; set; } = clientPeer;

    public bool ShouldBeSavedToDatabase { get; set; } = true;

    /// <summary>Removes the listeners of this class's own events, and the recorded changes. The values stay.</summary>
    public void Dispose()
    {
        Disposed?.Invoke(this);
        ModifiedInServer = null;
        Disposed = null;
        UnsavedProperties.Clear();
        ClearUpdates();
        GC.SuppressFinalize(this);
    }

    protected override void OnDirtyProperty(IObservableProperty property)
    {
        base.OnDirtyProperty(property);
        ModifiedInServer?.Invoke(this);
    }
}
