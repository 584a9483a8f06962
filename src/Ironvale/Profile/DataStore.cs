using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Ironvale.Profile;

/// <summary>
/// All saved data of this device: one profile for each player. The profile with the empty id belongs to the player who isn't
/// signed in. Only the main thread changes the game's store; saving works on a <see cref="Copy"/>.
/// </summary>
public sealed partial class DataStore : IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>Held while <see cref="PersistentEvents"/> is being changed.</summary>
    [JsonIgnore] public readonly Lock lockSavePersistentEvents = new();

    public DataStore() => selectCurrentPlayer("", "");

    /// <summary>
    /// The id of the player who was selected last. The saved file keeps it for the next start. It is required because each file
    /// begins with its name: if that is missing, the beginning is damaged.
    /// </summary>
    [JsonPropertyName("m_LastUserId"), JsonInclude, JsonRequired] public string lastUserId { get; private set; } = "";

    /// <summary>The time of the last save, as a Windows file time.</summary>
    [JsonPropertyName("m_timestamp")] public long timestamp { get; set; }

    /// <summary>The profiles, in the order in which they were created.</summary>
    [JsonInclude] internal List<DataStoreItem> m_DataStoreItem { get; private set; } = [];

    public List<TimedEvent> PersistentEvents { get; set; } = [];

    /// <summary>The current profile.</summary>
    [JsonIgnore] public DataStoreItem playerDataStore { get; private set; } = null!;

    /// <summary>
    /// Called on the main thread after the data was loaded (with false) or merged with other data, such as a cloud save (with
    /// true).
    /// </summary>
    [JsonIgnore] public Action<DataStore, bool>? onLoadData { get; set; }

    /// <summary>Called on the main thread after the local file was written, with the saved copy.</summary>
    [JsonIgnore] public Action<DataStore>? onSaveData { get; set; }

    public string[] GetAllUserId() => [.. m_DataStoreItem.Select(static player => player.UserID)];

    public DataStoreItem? GetPlayerDataStore(string userId) => m_DataStoreItem.Find(player => player.UserID == userId);

    /// <summary>
    /// Makes a player the current one. The player gets the first of these profiles that exists: the one with the player's id, the
    /// one with the obsolete id, the one without an id. If none exists, a new one is made. Without an id (an empty text), the
    /// player gets the oldest profile instead of a new one, if there is any.
    /// </summary>
    public void selectCurrentPlayer(string userId, string obsoleteUserId)
    {
        lastUserId = userId;
        var match = GetPlayerDataStore(userId)
            ?? GetPlayerDataStore(obsoleteUserId)
            ?? m_DataStoreItem.FindLast(static player => player.UserID.Length == 0);
        if (match is not null)
        {
            // What the player chose with another account, or without one, doesn't replace what this account has.
            if (match.UserID != userId && match.mergedState?.User != userId)
                match.choices.Clear();
            match.UserID = userId;
        }
        else if (userId.Length == 0 && m_DataStoreItem.Count > 0)
            match = m_DataStoreItem[0];
        else
        {
            match = new DataStoreItem { UserID = userId };
            m_DataStoreItem.Add(match);
        }
        playerDataStore = match;
    }

    /// <summary>Makes a player's profile the current one while an action runs, so that the action changes this profile.</summary>
    internal void ChangeAs(DataStoreItem player, Action change)
    {
        var current = playerDataStore;
        playerDataStore = player;
        try
        {
            change();
        }
        finally
        {
            playerDataStore = current;
        }
    }

    /// <summary>Removes the pictures of owned items. They aren't saved, because the catalogue of all items has them.</summary>
    public void removeImages()
    {
        foreach (var player in m_DataStoreItem)
        {
            foreach (var item in player.AllItems)
                item.img = null;
        }
    }

    /// <summary>
    /// Returns a copy that later changes don't affect. Only the entries of the ledger (the list of transactions) are shared: when
    /// a save of the copy marks them as sent to the cloud, they are marked in the original too.
    /// </summary>
    internal DataStore Copy()
    {
        var copy = new DataStore
        {
            timestamp = timestamp,
            lastUserId = lastUserId,
            m_DataStoreItem = [.. m_DataStoreItem.Select(static player => player.Copy())],
            PersistentEvents = [.. PersistentEvents],
            onSaveData = onSaveData,
        };
        copy.playerDataStore = copy.m_DataStoreItem[m_DataStoreItem.IndexOf(playerDataStore)];
        return copy;
    }

    /// <summary>Takes over the data of a store that was read from a file.</summary>
    internal void Take(DataStore read)
    {
        timestamp = read.timestamp;
        lastUserId = read.lastUserId;
        m_DataStoreItem = read.m_DataStoreItem;
        playerDataStore = read.playerDataStore;
        lock (lockSavePersistentEvents)
            PersistentEvents = read.PersistentEvents;
    }

    void IJsonOnSerializing.OnSerializing()
    {
        lock (lockSavePersistentEvents)
        {
            foreach (ref var scheduled in CollectionsMarshal.AsSpan(PersistentEvents))
                scheduled.FloatRemoteDate = scheduled.remoteDate.ToFileTime();
        }
        foreach (var player in m_DataStoreItem)
            player.LevelDataSerialize();
    }

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (ref var scheduled in CollectionsMarshal.AsSpan(PersistentEvents))
            scheduled.remoteDate = DateTime.FromFileTime(scheduled.FloatRemoteDate);
        selectCurrentPlayer(lastUserId, lastUserId);
        foreach (var player in m_DataStoreItem)
            player.OnLoaded();
    }
}
