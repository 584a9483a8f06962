using Ironvale.Engine.Services;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// The cloud that "-cloud FILE" stands for: players' accounts and their data, in a file that all processes of a machine or
/// network folder can share. Without that option there is none, and everybody plays on with what the device has.
/// </summary>
public static class CloudStore
{
    private static CloudFile? file;

    static CloudStore() => GameLoop.Resetting += Close;

    /// <summary>Null without a cloud, and before it is open.</summary>
    public static CloudDatabase? Database { get; private set; }

    /// <summary>Null without a cloud, and before it is open.</summary>
    public static CloudAccounts? Accounts { get; private set; }

    /// <summary>For <see cref="CloudBackend.Start"/>: signs in whoever was signed in here before. Null without a cloud.</summary>
    public static Func<CloudUser?>? Opener => StartOptions.ValueOf("-cloud") is { } path ? () => Open(path) : null;

    /// <summary>Waits until everything that was written is in the file.</summary>
    internal static void Flush() => file?.Wait();

    private static CloudUser? Open(string path)
    {
        // Others may keep it busy. Nobody must meet a cloud that didn't open.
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
