using System.Text.Json.Nodes;
using Ironvale.Players;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Saves the players' data to the local file, and for a player who is signed in also to the cloud. Saves of other devices are
/// merged into the present data as soon as they arrive. Only <see cref="Save"/> runs on a worker thread.
/// </summary>
public sealed partial class FireBaseSaver : EncryptedJsonSaver
{
    private readonly List<IDisposable> m_watches = [];

    private DataStore? m_data;

    // The user whose cloud data is watched; empty if no user is signed in.
    private volatile string m_userID = "";

    private bool m_getRemoteData;

    // Whether all of the cloud's data was merged. Until then, saves to the cloud are postponed, because they could replace newer
    // data.
    private volatile bool m_isChecked;
    private bool m_hasHeldSave;

    public FireBaseSaver() => s_instance = this;

    public static FireBaseSaver? s_instance { get; private set; }

    public override bool databaseReady => CloudStore.Database is not null && CloudBackend.User is not null;

    public override bool connected => CloudStore.Database is { IsConnected: true };

    public override bool cacheSave => true;

    // The user signed in to the cloud may be another one than the current player.
    public override bool inGetRemoteData => m_getRemoteData && connected && Belongs(m_data!.playerDataStore, m_userID);

    /// <summary>The path of the signed-in user's data; empty if no user is signed in.</summary>
    public string referenceUsers => m_userID.Length == 0 ? "" : $"/users/{m_userID}";

    private static string ReferenceDevice => CloudStore.Database!.DevicePath;

    /// <summary>
    /// Saves to the local file and to the cloud. The cloud gets the data even if the local file can't be written.
    /// </summary>
    public override void Save(DataStore store)
    {
        try
        {
            base.Save(store);
        }
        finally
        {
            SaveDataFireBase(store);
        }
    }

    /// <summary>Loads the local file. The cloud's data is merged when a user is signed in.</summary>
    public override bool Load(DataStore store)
    {
        m_data = store;
        var isLoaded = base.Load(store);
        CloudBackend.UserChanged += Auth_StateChanged;
        Auth_StateChanged();
        return isLoaded;
    }

    /// <summary>
    /// Deletes the local file and the device's data in the cloud. The file's backup and the player's data in the cloud stay.
    /// </summary>
    public override void Delete()
    {
        base.Delete();
        if (databaseReady)
            Report(CloudStore.Database!.Remove(ReferenceDevice), "Device RemoveValueAsync");
        else
            Log.Error("attempt to delete firebase entry, but firebase not initialized");
    }

    /// <summary>Stops watching the cloud.</summary>
    public void RemoveEventValueChanged()
    {
        if (CloudStore.Database is { } database)
            database.Reconnected -= SendHeldSave;
        foreach (var watch in m_watches)
            watch.Dispose();
        m_watches.Clear();
    }

    /// <summary>
    /// Starts watching the cloud for newer data of the player and newer settings of this device. The present state is reported
    /// first.
    /// </summary>
    public void AddEventEvalueChanged()
    {
        CloudStore.Database!.Reconnected += SendHeldSave;
        m_watches.Add(CloudStore.Database!.Follow($"{referenceUsers}/timestamp", OnUserSaved));
        m_watches.Add(CloudStore.Database!.Follow($"{ReferenceDevice}/timestamp", OnDeviceSaved));
    }

    private void Auth_StateChanged()
    {
        var id = databaseReady ? CloudBackend.User!.Id : "";
        if (id == m_userID)
            return;
        RemoveEventValueChanged();
        if (id.Length == 0)
            Log.Info($"Auth_StateChanged Signed out {m_userID}");
        m_userID = id;
        m_getRemoteData = id.Length > 0;
        m_isChecked = false;
        if (id.Length == 0)
            return;
        Log.Info($"Auth_StateChanged Signed in {id}");
        AddEventEvalueChanged();
    }

    private void OnDeviceSaved(JsonNode? timestamp)
    {
        if (timestamp is null || IsKnown((long)timestamp))
            return;
        Then(CloudStore.Database!.Read(ReferenceDevice), "Device GetValueAsync", node => getDataSnapshotDevice(m_data!, node));
    }
}
