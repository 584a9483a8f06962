using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Ironvale.Profile;

/// <summary>
/// Everything that is saved for the players of this device: one profile for each, the empty id being whoever isn't signed in.
/// Only the main thread changes the game's own store; whoever saves gets a <see cref="Copy"/>.
/// </summary>
public sealed partial class DataStore : IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>Guards <see cref="PersistentEvents"/>, which are saved on another thread than they change on.</summary>
    [JsonIgnore] public readonly Lock lockSavePersistentEvents = new();

    public DataStore() => selectCurrentPlayer("", "");

    /// <summary>Whose profile was the current one.</summary>
    [JsonPropertyName("m_LastUserId"), JsonInclude] public string lastUserId { get; private set; } = "";

    /// <summary>When it was last saved, as a file time; it also tells versions of the same data apart.</summary>
    [JsonPropertyName("m_timestamp")] public long timestamp { get; set; }

    /// <summary>The last of the cloud's saves that are all in here; 0 before any was looked at.</summary>
    [JsonIgnore] public long cloudTimestamp { get; set; }

    /// <summary>In the order in which the players came.</summary>
    [JsonInclude] internal List<DataStoreItem> m_DataStoreItem { get; private set; } = [];

    public List<TimedEvent> PersistentEvents { get; set; } = [];

    /// <summary>The current profile.</summary>
    [JsonIgnore] public DataStoreItem playerDataStore { get; private set; } = null!;

    /// <summary>Called on the main thread after a load, with false, or a merge, with true.</summary>
    [JsonIgnore] public Action<DataStore, bool>? onLoadData { get; set; }

    /// <summary>Called on the main thread when the local file was written, with what was written.</summary>
    [JsonIgnore] public Action<DataStore>? onSaveData { get; set; }

    public string[] GetAllUserId() => [.. m_DataStoreItem.Select(static player => player.UserID)];

    public DataStoreItem? GetPlayerDataStore(string userId) => m_DataStoreItem.Find(player => player.UserID == userId);

    /// <summary>
    /// Makes a player the current one. Without a profile under either id, the player takes over the one that was played
    /// without an account.
    /// </summary>
    public void selectCurrentPlayer(string userId, string obsoleteUserId)
    {
        lastUserId = userId;
        var match = GetPlayerDataStore(userId)
            ?? GetPlayerDataStore(obsoleteUserId)
            ?? m_DataStoreItem.FindLast(static player => player.UserID.Length == 0);
        if (match is not null)
            match.UserID = userId;
        else if (userId.Length == 0 && m_DataStoreItem.Count > 0)
            match = m_DataStoreItem[0];
        else
        {
            match = new DataStoreItem { UserID = userId };
            m_DataStoreItem.Add(match);
        }
        playerDataStore = match;
    }

    /// <summary>Changes somebody's profile as if it were the current one.</summary>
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

    /// <summary>Owned items don't keep the catalogue's pictures.</summary>
    public void removeImages()
    {
        foreach (var player in m_DataStoreItem)
        {
            foreach (var item in player.AllItems)
                item.img = null;
        }
    }

    /// <summary>
    /// As everything is now, whatever changes later. Only the ledger's entries are shared, so that the original learns which
    /// of them the cloud has received.
    /// </summary>
    internal DataStore Copy()
    {
        var copy = new DataStore
        {
            timestamp = timestamp,
            cloudTimestamp = cloudTimestamp,
            lastUserId = lastUserId,
            m_DataStoreItem = [.. m_DataStoreItem.Select(static player => player.Copy())],
            PersistentEvents = [.. PersistentEvents],
            onSaveData = onSaveData,
        };
        copy.playerDataStore = copy.m_DataStoreItem[m_DataStoreItem.IndexOf(playerDataStore)];
        return copy;
    }

    /// <summary>Takes over what was read from a file.</summary>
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
