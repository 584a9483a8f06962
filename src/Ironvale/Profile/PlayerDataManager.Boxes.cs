using Ironvale.Match;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    /// <summary>The progress to the next free box, from 0 to 100 percent.</summary>
    public float DailyRewardPercent => MathF.Min(Current.reward, 100);

    public void addWoodBox(int pCount, string pSource, string pTransactionID, bool pAutoSave) =>
        AddBoxes(MaterialEnum.wood, pCount, pSource, pTransactionID, pAutoSave);

    public void addIronBox(int pCount, string pSource, string pTransactionID, bool pAutoSave) =>
        AddBoxes(MaterialEnum.iron, pCount, pSource, pTransactionID, pAutoSave);

    public void addSteelBox(int pCount, string pSource, string pTransactionID, bool pAutoSave) =>
        AddBoxes(MaterialEnum.steel, pCount, pSource, pTransactionID, pAutoSave);

    public int GetCountBox(MaterialEnum material) => Current.GetCountBox(material);

    /// <summary>Adds progress to the next free box. Returns whether the player can take the box now.</summary>
    /// <param name="value">The percentage to add.</param>
    public bool incDailyRewardBy(float value)
    {
        // Remote settings can make the value infinite, which the saved file can't contain.
        Current.reward = float.IsFinite(Current.reward + value) ? Current.reward + value : 100;
        return Current.reward >= 100;
    }

    /// <summary>Gives the player the free box if the progress to it is complete. Returns whether it was.</summary>
    public bool getDailyReward()
    {
        if (Current.reward < 100)
            return false;
        Current.reward = 0;
        var material = GameSettings.Instance?.dailyRewards.getTypeReward(Level) ?? MaterialEnum.wood;
        if (material != MaterialEnum.all)
            AddBoxes(material, 1, GameConsts.k_souceDailyReward, GenerateTransactionIDDailyReward(), autoSave: true);
        return true;
    }

    /// <summary>
    /// Returns the id of the next free box for the ledger, the list of all changes of the player's coins, score and boxes. The id
    /// ends in the next unused number. The same box, earned on two devices, thereby gets the same id and counts once.
    /// </summary>
    public string GenerateTransactionIDDailyReward() => $"{GameConsts.k_TrnasIdDailyReward}{Current.LastFreeBox + 1}";

    private void AddBoxes(MaterialEnum material, int count, string source, string transactionId, bool autoSave)
    {
        Current.SetCountBox(material, Math.Max(0, Current.GetCountBox(material) + count));
        AddToLedger(Current, Transactions.OfBoxes(material, count) with { transactionID = transactionId, source = source });
        if (autoSave)
            SaveDataAsync();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_REWARD_CHANGE);
    }
}
