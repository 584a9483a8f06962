using Ironvale.Engine.Services;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// The cloud of the option "-cloud FILE": the players' accounts and data, in a file. Several processes can use it at the same
/// time, also from several machines if it is in a network folder. Without the option there is no cloud, and the game uses only
/// the local data.
/// </summary>
public static class CloudStore
{
    private static CloudFile? file;

    static CloudStore() => GameLoop.Resetting += Close;

    /// <summary>The players' data; null without a cloud and before it is open.</summary>
    public static CloudDatabase? Database { get; private set; }

    /// <summary>The players' accounts; null without a cloud and before it is open.</summary>
    public static CloudAccounts? Accounts { get; private set; }

    /// <summary>
    /// The function that <see cref="CloudBackend.Start"/> calls to open the cloud. It returns the user who was signed in on this
    /// device before. Null without a cloud.
    /// </summary>
    public static Func<CloudUser?>? Opener => StartOptions.ValueOf("-cloud") is { } path ? () => Open(path) : null;

    /// <summary>Waits until everything is written to the file.</summary>
    internal static void Flush() => file?.Wait();

    private static CloudUser? Open(string path)
    {
        // Opening can fail, for example while another process locks the file. The properties are only set after it has succeeded.
        var opened = new CloudFile(Path.GetFullPath(path));
        try
        {
            var accounts = new CloudAccounts(opened);
            var user = accounts.Remembered();
            file = opened;
            Database = new CloudDatabase(opened);
            Accounts = accounts;
            return user;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    private static void Close()
    {
        Database?.Dispose();
        file?.Dispose();
        file = null;
        Database = null;
        Accounts = null;
    }
}
