using System.Text.Json.Nodes;
using Ironvale.Engine.Services;
using Ironvale.Profile.Cloud;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Keeps the players' data in the local file and, for whoever is signed in, in the cloud too. Saves of other devices are merged
/// into the live data as soon as they are heard of. Only <see cref="Save"/> runs on a worker thread.
/// </summary>
public sealed partial class FireBaseSaver : EncryptedJsonSaver
{
    private readonly List<IDisposable> m_watches = [];

    private DataStore? m_data;

    // Whose data is watched; empty for nobody's.
    private volatile string m_userID = "";

    private bool m_getRemoteData;

    // Whether all that the cloud has is also here. Until then nothing may replace it, and saves to it are held back.
    private volatile bool m_isChecked;
    private bool m_hasHeldSave;

    public FireBaseSaver() => s_instance = this;

    public static FireBaseSaver? s_instance { get; private set; }

    public override bool databaseReady => CloudStore.Database is not null && CloudBackend.User is not null;

    public override bool connected => CloudStore.Database is { IsConnected: true };

    public override bool cacheSave => true;

    // Somebody else may be signed in to the cloud than plays here.
    public override bool inGetRemoteData => m_getRemoteData && connected && Belongs(m_data!.playerDataStore, m_userID);

    /// <summary>Where the data of whoever is signed in lies; empty when nobody is.</summary>
    public string referenceUsers => m_userID.Length == 0 ? "" : $"/users/{m_userID}";

    private static string ReferenceDevice => $"/devices/{KvSystemInfo.UniqueIdentifier}";

    /// <summary>A full disk doesn't keep the data from the cloud.</summary>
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

    /// <summary>Loads the local file. The cloud's copy follows when somebody is signed in.</summary>
    public override bool Load(DataStore store)
    {
        m_data = store;
        var isLoaded = base.Load(store);
        CloudBackend.UserChanged += Auth_StateChanged;
        Auth_StateChanged();
        return isLoaded;
    }

    /// <summary>Also what the cloud knows of the device. The player's data stays there.</summary>
    public override void Delete()
    {
        base.Delete();
        if (databaseReady)
            Report(CloudStore.Database!.Remove(ReferenceDevice), "Device RemoveValueAsync");
        else
            Log.Error("attempt to delete firebase entry, but firebase not initialized");
    }

    /// <summary>Stops hearing of other devices' saves, before the data is moved elsewhere.</summary>
    public void RemoveEventValueChanged()
    {
        foreach (var watch in m_watches)
            watch.Dispose();
        m_watches.Clear();
    }

    /// <summary>Hears of other devices' saves, beginning with the last one.</summary>
    public void AddEventEvalueChanged()
    {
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
