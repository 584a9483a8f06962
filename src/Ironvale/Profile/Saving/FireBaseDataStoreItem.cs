using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile.Saving;

/// <summary>
/// A player's profile in the cloud. The ledger, which is the list of what the player has earned and paid, and the settings of
/// each device are stored beside it.
/// </summary>
public sealed record FireBaseDataStoreItem
{
    public string UserID { get; init; } = "";
    public int Level { get; init; }
    public string playerName { get; init; } = "";
    public uint Score { get; init; }
    public string selectedTank { get; init; } = "";
    public int currency { get; init; }
    public List<UnlockTank> unlockedTanks2 { get; init; } = [];
    public List<string> unlockedMultiplayerMaps { get; init; } = [];
    public List<GameAchievement> gameAchievement { get; init; } = [];
    public List<SlotItem> slots { get; init; } = [];
    public List<SlotItem> buffers { get; init; } = [];
    public List<NonConsumableItem> nonConsumableItem { get; init; } = [];
    public List<ConsumableItem> consumableItem { get; init; } = [];
    public List<DecalItem> decalItem { get; init; } = [];
    public List<SkinItem> skinItem { get; init; } = [];
    public List<LevelData> levels { get; init; } = [];
    public int SteelBox { get; init; }
    public int WoodBox { get; init; }
    public int IronBox { get; init; }
    public float reward { get; init; }
    public long scoreKilled { get; init; }

    public static FireBaseDataStoreItem Of(DataStoreItem player) => new()
    {
        UserID = player.UserID,
        Level = player.Level,
        playerName = player.playerName,
        Score = player.Points,
        selectedTank = player.selectedTank,
        currency = player.currency,
        unlockedTanks2 = player.unlockedTanks2,
        unlockedMultiplayerMaps = player.unlockedMultiplayerMaps,
        gameAchievement = player.gameAchievement,
        slots = player.slots,
        buffers = player.buffers,
        nonConsumableItem = player.nonConsumableItem,
        consumableItem = player.consumableItem,
        decalItem = player.decalItem,
        skinItem = player.skinItem,
        levels = player.levels,
        SteelBox = player.SteelBox,
        WoodBox = player.WoodBox,
        IronBox = player.IronBox,
        reward = player.reward,
        scoreKilled = player.scoreKilled,
    };

    public void CopyTo(DataStoreItem player)
    {
        player.Level = Level;
        player.playerName = playerName;
        player.Points = Score;
        player.selectedTank = selectedTank;
        player.currency = currency;
        player.unlockedTanks2 = unlockedTanks2;
        player.unlockedMultiplayerMaps = unlockedMultiplayerMaps;
        player.gameAchievement = gameAchievement;
        player.slots = slots;
        player.buffers = buffers;
        player.nonConsumableItem = nonConsumableItem;
        player.consumableItem = consumableItem;
        player.decalItem = decalItem;
        player.skinItem = skinItem;
        player.levels = levels;
        player.LevelDataDeserialize();
        player.SteelBox = SteelBox;
        player.WoodBox = WoodBox;
        player.IronBox = IronBox;
        player.reward = reward;
        player.scoreKilled = scoreKilled;
    }
}
