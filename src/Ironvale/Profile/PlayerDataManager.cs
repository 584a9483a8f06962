using Ironvale.Services;

namespace Ironvale.Profile;

/// <summary>
/// Holds the profiles of this device's players. All changes go through it, except that of the rank, which the score manager
/// raises itself. Main thread only.
/// </summary>
public sealed partial class PlayerDataManager : PersistentSingleton<PlayerDataManager>
{
    /// <summary>Most boosters at work at once.</summary>
    public const int k_maxBuffer = 2;

    private const string k_LogType = "PlayerDataManager";

    /// <summary>Raised when the local file was written, with what was written.</summary>
    public event Action<DataStore>? onSaveData;

    /// <summary>A player's id was replaced: the old one and the new one.</summary>
    public event Action<string, string>? onRenameKeyUser;

    /// <summary>A player's id and coins, those of the running round included.</summary>
    public event Action<string, int>? OnCurrencyChanged;

    /// <summary>A player's id and score, that of the running round included.</summary>
    public event Action<string, uint>? OnScoreChanged;

    /// <summary>Listeners add themselves to these and take themselves out again.</summary>
    public Action? onSlotsChange { get; set; }
    public Action? onAddNoConsumable { get; set; }
    public Action? onAddConsumable { get; set; }
    public Action? onAddDecal { get; set; }
    public Action? onAddSkin { get; set; }

    /// <summary>Vehicle and decal.</summary>
    public Action<string, string>? onDecalChange { get; set; }

    /// <summary>Vehicle and paint scheme.</summary>
    public Action<string, string>? onSkinChange { get; set; }

    /// <summary>The player got a vehicle, or lost it.</summary>
    public Action<string>? onUnlockVehicle { get; set; }

    /// <summary>The active boosters changed: true when the time of one has run out or on.</summary>
    public Action<bool>? onBufferChange { get; set; }

    /// <summary>Changed only here and in what belongs to this class.</summary>
    internal DataStore m_Data
    {
        // A new profile needs the catalogue, which is there when this component is created, but not when it is placed.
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
        achievements[CurrentUserID] = new Achievements();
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
