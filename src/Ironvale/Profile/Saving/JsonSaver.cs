using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Saves the players' data in one file, and keeps the previous file as a backup. After a crash at any moment, one of the two can
/// be read.
/// </summary>
public abstract class JsonSaver : IDataSaver
{
    public const string s_Filename = "tanks.sav";

    // Where the files lie that couldn't be read at the start: copies with new names, or the files themselves if that failed.
    private readonly List<string> m_unread = [];

    // Whether the main file couldn't be read. Then it must not replace the backup.
    private bool m_isDamaged;

    public virtual bool databaseReady => true;

    public virtual bool connected => true;

    public virtual bool cacheSave => false;

    public virtual bool inGetRemoteData => false;

    public UnreadSave? unreadSave { get; private set; }

    /// <summary>
    /// Creates the data folder when the program starts, so that an unusable folder is noticed before the first save.
    /// </summary>
    public static void Init()
    {
        try
        {
            Directory.CreateDirectory(DataFolder.Path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Nothing can be saved, because there is no folder {DataFolder.Path}: {e.Message}");
        }
    }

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
        store.timestamp = GetTimeStamp();
        Write(ProfileFormat.Write(store));
        if (store.onSaveData is { } saved)
            GameLoop.Post(() => saved(store));
    }

    public virtual bool Load(DataStore store)
    {
        if (InternalLoad(store, GetSaveFilename()))
            return true;
        m_isDamaged = m_unread.Count > 0;
        var isRestored = InternalLoad(store, GetSaveFilenameBkp());
        if (isRestored || m_unread.Count > 0)
            unreadSave = new UnreadSave
            {
                Restored = isRestored ? DateTime.FromFileTimeUtc(store.timestamp) : null,
                Coins = store.playerDataStore.currency,
                Files = m_unread,
                PreventsSaving = m_unread.Contains(GetSaveFilename()),
            };
        return isRestored;
    }

    /// <summary>Deletes the main file; the backup stays.</summary>
    public virtual void Delete() => File.Delete(GetSaveFilename());

    /// <summary>Returns a writer that leaves the stream open.</summary>
    protected abstract TextWriter GetWriteStream(Stream file);

    protected abstract TextReader GetReadStream(Stream file);

    /// <summary>Writes the backup, then the main file, so that one of them can be read at any time.</summary>
    private void Write(string text)
    {
        var main = GetSaveFilename();
        if (Device.IsIdUnread)
            throw new UnauthorizedAccessException(
                $"{main} isn't written, because this device's id can't be read. Without it, the next start couldn't read the file.");
        if (m_unread.Contains(main))
            throw new UnauthorizedAccessException(
                $"{main} isn't replaced, because it may hold progress that the game couldn't read. Allow the game to read it, and "
                + "start the game again.");
        using var content = new MemoryStream();
        using (var writer = GetWriteStream(content))
            writer.Write(text);
        // A link to a missing file exists, but can't be read.
        if (File.Exists(main) && File.ResolveLinkTarget(main, returnFinalTarget: true) is not { Exists: false } && !m_isDamaged)
            KeepBackup(File.ReadAllBytes(main));
        DataFolder.Write(main, content.ToArray(), GetTempSaveFilename());
        m_isDamaged = false;
    }

    private void KeepBackup(byte[] content)
    {
        var backup = GetSaveFilenameBkp();
        // A file can't replace a folder.
        if (Directory.Exists(backup))
            SetAside(backup);
        if (!m_unread.Contains(backup))
            DataFolder.Write(backup, content, GetTempSaveFilename());
    }

    private bool InternalLoad(DataStore store, string pFilename)
    {
        try
        {
            using var file = File.OpenRead(pFilename);
            using var reader = GetReadStream(file);
            store.Take(ProfileFormat.Read<DataStore>(reader.ReadToEnd()));
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return false;
        }
        catch (Exception e)
        {
            Log.Exception(e, pFilename);
            SetAside(pFilename);
            return false;
        }
        if (store.onLoadData is { } loaded)
            GameLoop.Post(() => loaded(store, false));
        return true;
    }

    /// <summary>Keeps a file that can't be read under a new name, because the next saves replace it.</summary>
    private void SetAside(string unread)
    {
        // Without the device's id no save can be read, so none is moved.
        if (Device.IsIdUnread)
        {
            m_unread.Add(unread);
            return;
        }
        try
        {
            var copy = $"{unread}_bk_{KvSystemInfo.UniqueIdentifier}_{Guid.NewGuid()}";
            CopyOrMove(unread, copy);
            m_unread.Add(copy);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, unread);
            m_unread.Add(unread);
        }
    }

    private static void CopyOrMove(string path, string target)
    {
        try
        {
            File.Copy(path, target);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Unlike a copy, a new name needs no space on the disk, and no permission to read the file. It also works for folders.
            File.Delete(target);
            Directory.Move(path, target);
        }
    }
}
