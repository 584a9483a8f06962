/*
 * Selects how DailyRewards draws, names, pictures and grants a reward.
 */
namespace Ironvale.Profile;

public enum RewardType
{
    None = 0,

    /// <summary>Coins or reward boxes.</summary>
    Bonus = 1,
    Consumable = 2,
    NonConsumable = 3,
    Decal = 4,
    Skin = 5,
    Vehicle = 6,
}
