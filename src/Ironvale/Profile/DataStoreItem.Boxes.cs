using System.Globalization;

namespace Ironvale.Profile;

public sealed partial class DataStoreItem
{
    public int GetCountBox(MaterialEnum material) => material switch
    {
        MaterialEnum.wood => WoodBox,
        MaterialEnum.iron => IronBox,
        MaterialEnum.steel => SteelBox,
        _ => WoodBox + IronBox + SteelBox,
    };

    /// <summary>The number of the last free box that the player has taken; 0 before the first one.</summary>
    internal int LastFreeBox
    {
        get
        {
            var last = 0;
            foreach (var entry in coinsTransactions)
            {
                if (entry.transactionID.CustomStartsWith(GameConsts.k_TrnasIdDailyReward)
                    && int.TryParse(
                        entry.transactionID.AsSpan(GameConsts.k_TrnasIdDailyReward.Length),
                        CultureInfo.InvariantCulture,
                        out var number))
                    last = Math.Max(last, number);
            }
            return last;
        }
    }

    /// <summary>
    /// Takes over the progress to the next free box from a profile that is further. Call it before the ledgers are joined.
    /// </summary>
    internal void MergeWayToFreeBox(DataStoreItem theirs)
    {
        if ((theirs.LastFreeBox, theirs.reward).CompareTo((LastFreeBox, reward)) > 0)
            reward = theirs.reward;
    }

    internal void SetCountBox(MaterialEnum material, int count)
    {
        switch (material)
        {
            case MaterialEnum.wood:
                WoodBox = count;
                break;
            case MaterialEnum.iron:
                IronBox = count;
                break;
            case MaterialEnum.steel:
                SteelBox = count;
                break;
        }
    }
}
