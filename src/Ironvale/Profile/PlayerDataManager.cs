using Ironvale.Services;

namespace Ironvale.Profile;

/// <summary>
/// Holds the profiles of this device's players, and has methods that change them. A profile can be merged with another one, such
/// as the same player's profile in the cloud. Main thread only.
/// </summary>
public sealed partial class PlayerDataManager : PersistentSingleton<PlayerDataManager>
{
    /// <summary>The greatest number of boosters that can be active at the same time.</summary>
    public const int k_maxBuffer = 2;

    private const string k_LogType = "PlayerDataManager";

    /// <summary>Raised after the local file was written, with the saved copy.</summary>
    public event Action<DataStore>? onSaveData;

    /// <summary>Raised when a player's id was replaced, with the old and the new id.</summary>
    public event Action<string, string>? onRenameKeyUser;

    /// <summary>Raised with a player's id and coins, including those of the running round.</summary>
    public event Action<string, int>? OnCurrencyChanged;

    /// <summary>Raised with a player's id and score, including that of the running round.</summary>
    public event Action<string, uint>? OnScoreChanged;

    /// <summary>
    /// Called when the equipped items have changed. The next four are called when the player has got an item of the kind in their
    /// name. All five are also called after the player's data was loaded or merged.
    /// </summary>
    public Action? onSlotsChange { get; set; }
    public Action? onAddNoConsumable { get; set; }
    public Action? onAddConsumable { get; set; }
    public Action? onAddDecal { get; set; }
    public Action? onAddSkin { get; set; }

    /// <summary>
    /// Called with the vehicle's id and the name of the decal that was added or removed; after a merge, with the names of all its
    /// decals instead, separated by semicolons.
    /// </summary>
    public Action<string, string>? onDecalChange { get; set; }

    /// <summary>
    /// Called with the id of a vehicle whose paint scheme was chosen or removed, and the scheme's name; after a merge, once for
    /// each owned vehicle.
    /// </summary>
    public Action<string, string>? onSkinChange { get; set; }

    /// <summary>
    /// Called with the id of a vehicle that the player got or lost; after a merge, once for each owned vehicle.
    /// </summary>
    public Action<string>? onUnlockVehicle { get; set; }

    /// <summary>
    /// Called with false when a booster was started, and with true when the remaining time of the active ones was updated, which
    /// may have ended some.
    /// </summary>
    public Action<bool>? onBufferChange { get; set; }

    /// <summary>
    /// The data of all players. Other classes can get parts of it, such as a player's profile, and change them directly.
    /// </summary>
    internal DataStore m_Data
    {
        // A new profile needs the catalogue, which may not exist yet when this object is constructed, so the store is created at
        // its first use.
        get => field ??= new DataStore();
        set;
    }

    private DataStoreItem Current => m_Data.playerDataStore;

    public List<TimedEvent> GetPersistentEvents() => [.. m_Data.PersistentEvents];

    public void SavePersistentEvents(List<TimedEvent> events)
    {
        lock (m_Data.lockSavePersistentEvents)
        {
            m_Data.PersistentEvents.Clear();
            m_Data.PersistentEvents.AddRange(events);
        }
    }

    protected override void OnCreated()
    {
        AnalyticsManager.AnalyticsLog(k_LogType, "The players' data is created");
        base.OnCreated();
        if (!IsRegistered)
            return;
        m_Data.onLoadData = InternalOnLoadData;
        m_Data.onSaveData = IntarnalOnSaveData;
        if (m_Saver.Load(m_Data))
        {
            AnalyticsManager.AnalyticsLog("LoadData", $"UsersID = {string.Join(';', GetAllUserId())}");
            return;
        }
        AnalyticsManager.AnalyticsLog("LoadData", "false");
    }

    protected override void OnFirstFrame()
    {
        SetVolumeAudioManager();
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_ROUND_END, EventGameRoundEnd);
    }

    private void SetVolumeAudioManager()
    {
        if (AudioManager.Instance is not { } audio)
            return;
        audio.MusicVolumeLog10 = MusicVolume;
        audio.SFXVolumeLog10 = SfxVolume;
    }
}
