namespace Ironvale.Profile;

/// <summary>
/// Holds the data of this device's players and is the only one who changes it. Without a saver the data lives
/// as long as the program.
/// </summary>
public sealed class PlayerDataManager : PersistentSingleton<PlayerDataManager>
{
    /// <summary>Raised on the main thread when the data was saved.</summary>
    public event Action<DataStore>? onSaveData;

    /// <summary>Game time of the last save.</summary>
    public float lastSave { get; private set; }

    /// <summary>The code of the language that the player chose; empty to follow the device.</summary>
    public string Lang { get; set; } = "";

    /// <summary>0 lets the game choose the graphics quality, 1 to 5 fix it.</summary>
    public int UserQualityLevel { get; set; }

    internal DataStore m_Data { get; set; } = new();

    public List<TimedEvent> GetPersistentEvents() => [.. m_Data.PersistentEvents];

    public void SavePersistentEvents(List<TimedEvent> events)
    {
        lock (m_Data.lockSavePersistentEvents)
        {
            m_Data.PersistentEvents.Clear();
            m_Data.PersistentEvents.AddRange(events);
        }
    }

    public Task SaveDataAsync()
    {
        lastSave = (float)Clock.GameTime;
        return Task.CompletedTask;
    }

    /// <summary>The saver calls this on the main thread after each write.</summary>
    internal void IntarnalOnSaveData(DataStore store) => onSaveData?.Invoke(store);
}
