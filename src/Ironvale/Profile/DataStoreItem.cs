using System.Text.Json.Serialization;
using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Profile;

/// <summary>One player's profile. The saved file contains the names of the properties, so they must not change.</summary>
public sealed partial class DataStoreItem
{
    /// <summary>The record that stands for a vehicle that the player doesn't own.</summary>
    public static readonly UnlockTank blankUnlockTank = new();

    public const string defaultName = "Player";

    public DataStoreItem()
    {
        if (!TankLibrary.InstanceExists)
            Log.Error("No tank library. Failed to init unlocked tanks");
        DefaultValues();
    }

    /// <summary>The player's id; empty if the player isn't signed in.</summary>
    public string UserID { get; set; } = "";

    /// <summary>The rank, from 1 on.</summary>
    public int Level { get; set; }

    public string playerName { get; set; } = "";

    /// <summary>The total score that the player has earned.</summary>
    public uint Points { get; set; }

    public string selectedTank { get; set; } = "";

    /// <summary>The balance of coins.</summary>
    public int currency { get; set; }

    public List<UnlockTank> unlockedTanks2 { get; set; } = [];

    public SettingsData settingsData { get; set; } = new();

    public List<string> unlockedMultiplayerMaps { get; set; } = [];

    /// <summary>The achievements with which the player has made progress. <see cref="Achievements"/> counts it.</summary>
    public List<GameAchievement> gameAchievement { get; set; } = [];

    /// <summary>The ledger: all changes of coins, score, boxes and boosters, in the order in which they were added.</summary>
    public List<Transactions> coinsTransactions { get; set; } = [];

    /// <summary>The equipped items.</summary>
    public List<SlotItem> slots { get; set; } = [];

    /// <summary>The active boosters, items that work for a limited time.</summary>
    public List<SlotItem> buffers { get; set; } = [];

    public List<NonConsumableItem> nonConsumableItem { get; set; } = [];

    public List<ConsumableItem> consumableItem { get; set; } = [];

    public List<DecalItem> decalItem { get; set; } = [];

    public List<SkinItem> skinItem { get; set; } = [];

    /// <summary>The list of levels, only filled for saving and merging. Use <see cref="GetLevelData"/>.</summary>
    public List<LevelData> levels { get; set; } = [];

    /// <summary>The guids of the news that the player has read.</summary>
    public List<string> rssRead { get; set; } = [];

    public long DateLastNews { get; set; }

    public int SteelBox { get; set; }

    public int WoodBox { get; set; }

    public int IronBox { get; set; }

    /// <summary>The progress to the next free reward box in percent; from 100 on the player can have it.</summary>
    public float reward { get; set; }

    public long scoreKilled { get; set; }

    public bool ShowInitialTutorial { get; set; } = true;

    /// <summary>Whether the player has agreed or refused to rate the game.</summary>
    public bool IsMsgRateShow { get; set; }

    /// <summary>The time from which the player may be asked to rate the game, as a Windows file time; 0 if not set yet.</summary>
    public long DateNextRate { get; set; }

    /// <summary>What the profile was last merged with on the master server; null before the first time.</summary>
    public MergedState? mergedState { get; set; }

    /// <summary>
    /// The coins collected in the running round. They aren't saved; when the round ends, they are added to the balance.
    /// </summary>
    [JsonIgnore] public int roundCurrency { get; set; }

    public uint roundScore { get; set; }

    [JsonIgnore] public uint lastRoundScore { get; set; }

    [JsonIgnore] public int lastRoundCurrency { get; set; }

    internal IEnumerable<ItemUpgradeBase> AllItems => [.. consumableItem, .. nonConsumableItem, .. decalItem, .. skinItem];

    /// <summary>Names everything that the player owns or has achieved, so that two profiles can be compared.</summary>
    internal IEnumerable<string> Holdings =>
    [
        .. unlockedTanks2.Select(static tank => $"vehicle {tank.tankID}"),
        .. unlockedTanks2.SelectMany(static tank => tank.UpgradeItem ?? [], static (tank, item) =>
            $"vehicle {tank.tankID} {item.itemName}"),
        .. AllItems.Select(static item => $"{item.family} {item.itemName}"),
        .. unlockedMultiplayerMaps.Select(static map => $"map {map}"),
        .. gameAchievement.Select(static achievement => $"achievement {achievement.ID} {achievement.CurrentSteps}"),
        .. m_LevelsDictionary.Values.SelectMany(static level => level.objectivesAchieved.Index(), static (level, goal) =>
            $"level {level.id} {goal}"),
        .. choices.Select(static choice => $"choice {choice}"),
    ];

    /// <summary>Fills in the values that every profile needs.</summary>
    public void DefaultValues()
    {
        if (playerName.Length == 0)
            playerName = defaultName;
        if (Level == 0)
            Level = 1;
        if (nonConsumableItem.Count > 0)
            return;
        nonConsumableItem.Add(new NonConsumableItem { itemName = GameConsts.k_selectTank, family = itemFamily.Vehicle });
        nonConsumableItem.Add(new NonConsumableItem
        {
            itemName = GameConsts.k_INC_SeekEnemy,
            family = itemFamily.Radar,
            artefactType = ArtefactType.SeekEnemy,
            isSelect = true,
            autoCreateFrefab = true,
        });
    }

    public void AddTankIfNotExists(string[]? ids)
    {
        foreach (var id in ids ?? [])
        {
            if (!unlockedTanks2.Contains(id))
                unlockedTanks2.Add(id);
        }
    }

    /// <summary>A copy of a piece of equipment with what its upgrades add, or of an upgrade; null if the player has none.</summary>
    public NonConsumableItem? GetNonConsumableItem(string name) =>
        nonConsumableItem.Find(item => item.itemName == name)?.With(nonConsumableItem);

    public bool HaveNonConsumableItem(string name) => nonConsumableItem.Exists(item => item.itemName == name);

    internal DataStoreItem Copy()
    {
        var copy = (DataStoreItem)MemberwiseClone();
        copy.m_LevelsDictionary = new(m_LevelsDictionary.Select(static level =>
            KeyValuePair.Create(level.Key, level.Value.Copy())));
        copy.settingsData = settingsData.Copy();
        copy.unlockedTanks2 = [.. unlockedTanks2];
        copy.unlockedMultiplayerMaps = [.. unlockedMultiplayerMaps];
        copy.gameAchievement = [.. gameAchievement.Select(static achievement => achievement.Copy())];
        copy.coinsTransactions = [.. coinsTransactions];
        copy.slots = [.. slots];
        copy.buffers = [.. buffers];
        copy.nonConsumableItem = [.. nonConsumableItem.Select(static item => (NonConsumableItem)item.Snapshot())];
        copy.consumableItem = [.. consumableItem.Select(static item => (ConsumableItem)item.Snapshot())];
        copy.decalItem = [.. decalItem.Select(static item => (DecalItem)item.Snapshot())];
        copy.skinItem = [.. skinItem.Select(static item => (SkinItem)item.Snapshot())];
        copy.levels = [];
        copy.rssRead = [.. rssRead];
        copy.choices = new(choices);
        return copy;
    }
}
