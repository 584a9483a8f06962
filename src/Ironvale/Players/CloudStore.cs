namespace Ironvale.Players;

/// <summary>
/// The cloud, which keeps players' profiles: on the master server, or in the file of the option "-cloud FILE". Several processes
/// can use that file at the same time, also from several machines if it is in a network folder. Without either there is no cloud,
/// and the game uses only the local data.
/// </summary>
public static class CloudStore
{
    private static OwnFileLink? shared;

    static CloudStore() => GameLoop.Resetting += Close;

    /// <summary>The players' data; null without a cloud and before it is open.</summary>
    public static CloudDatabase? Database { get; private set; }

    /// <summary>The players' accounts; null without a cloud and before it is open.</summary>
    public static CloudAccounts? Accounts { get; private set; }

    /// <summary>
    /// The function that <see cref="CloudBackend.Start"/> calls to open the cloud. It returns the user who was signed in on this
    /// device before. Null without a cloud.
    /// </summary>
    public static Func<CloudUser?>? Opener =>
        StartOptions.ValueOf("-cloud") is { } path ? () => OpenFile(path)
        : PlayersLink.ToMaster is { } master ? Remembering(master)
        : null;

    /// <summary>Waits until everything is written to the file, and changes in it are known.</summary>
    internal static void Flush()
    {
        shared?.Wait();
        Database?.WaitForChanges();
    }

    private static CloudUser? OpenFile(string path)
    {
        // Opening can fail, for example while another process locks the file. The properties are only set after it has succeeded.
        var opened = new OwnFileLink(Path.GetFullPath(path), isShared: true);
        try
        {
            var user = opened.Open().User;
            shared = opened;
            Use(opened, $"/devices/{Device.Id}");
            return user;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>The master server needn't answer now: the device knows its account.</summary>
    private static Func<CloudUser?> Remembering(MasterLink master)
    {
        var session = DeviceSession.Current;
        return () =>
        {
            Use(master, $"/devices/{EnterRequest.IdOf(session.Token)}");
            return session.User;
        };
    }

    private static void Use(PlayersLink link, string place)
    {
        Database = new CloudDatabase(link, place);
        Accounts = new CloudAccounts(link);
    }

    private static void Close()
    {
        Database?.Dispose();
        shared?.Dispose();
        shared = null;
        Database = null;
        Accounts = null;
    }
}
