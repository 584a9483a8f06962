using System.Reflection;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile.Saving;

/// <summary>
/// A player's profile in the cloud. The ledger, which is the list of what the player has earned and paid, and the settings of
/// each device are stored beside it.
/// </summary>
public sealed record FireBaseDataStoreItem
{
    // Each value here with that of the profile. Both have the same name, but for the score.
    private static readonly (PropertyInfo Cloud, PropertyInfo Profile)[] k_values =
    [
        .. typeof(FireBaseDataStoreItem).GetProperties().Select(static value => (
            value, typeof(DataStoreItem).GetProperty(value.Name == nameof(Score) ? nameof(DataStoreItem.Points) : value.Name)!)),
    ];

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
    public Dictionary<string, long> choices { get; init; } = [];

    public static FireBaseDataStoreItem Of(DataStoreItem player)
    {
        var sent = new FireBaseDataStoreItem();
        foreach (var (cloud, profile) in k_values)
            cloud.SetValue(sent, profile.GetValue(player));
        return sent;
    }

    public void CopyTo(DataStoreItem player)
    {
        foreach (var (cloud, profile) in k_values)
            profile.SetValue(player, cloud.GetValue(this));
        player.LevelDataDeserialize();
    }
}
