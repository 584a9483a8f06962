using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Saves the players' data in one file, and keeps the previous file as a backup. After a crash at any moment, one of the two can
/// be read.
/// </summary>
public abstract class JsonSaver : IDataSaver
{
    public const string s_Filename = "tanks.sav";

    private static readonly TimeSpan k_Moment = TimeSpan.FromSeconds(1);

    private long m_last;

    // Whether the main file couldn't be read. Then it must not replace the backup.
    private bool m_isDamaged;

    public virtual bool databaseReady => true;

    public virtual bool connected => true;

    public virtual bool cacheSave => false;

    public virtual bool inGetRemoteData => false;

    /// <summary>
    /// Creates the data folder when the program starts, so that an unusable folder is noticed before the first save.
    /// </summary>
    public static void Init() => Directory.CreateDirectory(DataFolder.Path);

    public static string GetSaveFilename() => DataFolder.File(s_Filename);

    public static string GetSaveFilenameBkp() => GetSaveFilename() + ".bkp";

    /// <summary>The temporary file that is written first. After a crash it stays until the next save.</summary>
    public static string GetTempSaveFilename() => GetSaveFilename() + ".tmp";

    /// <summary>The present time as a Windows file time, from the time server if possible.</summary>
    public static long GetTimeStamp() =>
        (RemoteTime.init ? DateTime.SpecifyKind(RemoteTime.GetRemoteTime(), DateTimeKind.Utc) : Clock.UtcNow).ToFileTimeUtc();

    public virtual void Save(DataStore store)
    {
        store.removeImages();
        store.timestamp = m_last = Distinguish(GetTimeStamp());
        Write(ProfileFormat.Write(store));
        if (store.onSaveData is { } saved)
            GameLoop.Post(() => saved(store));
    }

    public virtual bool Load(DataStore store) =>
        InternalLoad(store, GetSaveFilename(), pIsBkp: false) || InternalLoad(store, GetSaveFilenameBkp(), pIsBkp: true);

    /// <summary>Deletes the main file; the backup stays.</summary>
    public virtual void Delete() => File.Delete(GetSaveFilename());

    /// <summary>Returns a writer that leaves the stream open.</summary>
    protected abstract TextWriter GetWriteStream(Stream file);

    protected abstract TextReader GetReadStream(Stream file);

    /// <summary>
    /// Returns the timestamp for a save. It differs from the last one by at least 2, even if the clock stands still or goes back
    /// by up to a second, so the number before each timestamp is unused. A device that saves without knowing all data in the
    /// cloud writes that number there instead of the timestamp: since no device knows it, all devices then fetch the data again.
    /// </summary>
    private long Distinguish(long now) => now <= m_last + 1 && now > m_last - k_Moment.Ticks ? m_last + 2 : now;

    /// <summary>Writes the backup, then the main file, so that one of them can be read at any time.</summary>
    private void Write(string text)
    {
        var main = GetSaveFilename();
        using var content = new MemoryStream();
        using (var writer = GetWriteStream(content))
            writer.Write(text);
        if (File.Exists(main) && !m_isDamaged)
            DataFolder.Write(GetSaveFilenameBkp(), File.ReadAllBytes(main), GetTempSaveFilename());
        DataFolder.Write(main, content.ToArray(), GetTempSaveFilename());
        m_isDamaged = false;
    }

    private bool InternalLoad(DataStore store, string pFilename, bool pIsBkp)
    {
        if (!File.Exists(pFilename))
            return false;
        try
        {
            using var file = File.OpenRead(pFilename);
            using var reader = GetReadStream(file);
            store.Take(ProfileFormat.Read<DataStore>(reader.ReadToEnd()));
        }
        catch (Exception e)
        {
            Log.Exception(e, pFilename);
            if (!pIsBkp)
                SetAside(pFilename);
            return false;
        }
        if (store.onLoadData is { } loaded)
            GameLoop.Post(() => loaded(store, false));
        return true;
    }

    private void SetAside(string damaged)
    {
        m_isDamaged = true;
        Guard.Call(() => File.Copy(damaged, $"{damaged}_bk_{KvSystemInfo.UniqueIdentifier}_{Guid.NewGuid()}"));
    }
}
