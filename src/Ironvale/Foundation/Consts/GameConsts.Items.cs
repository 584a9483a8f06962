namespace Ironvale.Foundation;

public static partial class GameConsts
{
    /// <summary>The durability of a vehicle without wear.</summary>
    public const float k_maxDurability = 100;
    public const float k_INV_maxDurability = 1 / k_maxDurability;

    /// <summary>
    /// The durability below which a repair is offered, unless the operator's remote settings contain another value.
    /// </summary>
    public const float k_DurabilityToEnableRapair = 90;

    public const string k_RepairTank = "Rapair Tank - ";

    /// <summary>
    /// The name under which the atlases of stickers and of camouflage hold the pattern of scratches and rust for worn vehicles.
    /// </summary>
    public const string k_DecalDurability = "DecalDuarability";

    // The names by which the game's code finds single items. k_INC_radar is a fixed name that nothing uses.
    public const string k_INC_SeekEnemy = "INC_SeekEnemy";
    public const string k_INC_radar = "INC_radar";
    public const string k_INC_radarDubleN3 = "INC_radarDubleN3";
    public const string k_INC_radarFastN3 = "INC_radarFastN3";
    public const string k_INC_SatPowerUpN5 = "INC_SatPowerUpN5";
    public const string k_INC_Mine = "INC_Mine";
    public const string K_INC_mgStand = "INC_mgStand";
    public const string k_INC_TurretTurnN2 = "INC_TurretTurnN2";
    public const string k_INC_AutoFireN4 = "INC_AutoFireN4";

    // The names that begin with k_souce are sources of coins, score and boxes, as the list of the player's earnings and payments
    // records them.
    public const string k_souceTutorial = "Tutorial";
    public const string k_souceDailyReward = "DailyReward";
    public const string k_souceBoxReward = "BoxReward";
    public const string k_souceBonusLevel = "BonusLevel";
    public const string k_souceGame = "Game";
    public const string k_souceRound = "Round";
    public const string k_souceRound_M = "Round_M";
    public const string k_souceRound_S = "Round_S";
    public const string k_souceLevelUP = "Level UP ";
    public const string k_TrnasIdDailyReward = "DailyReward_";
    public const string k_GOLD_ID = "GOLD";
    public const string k_selectTank = "SelectTank";
}
