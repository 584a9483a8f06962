using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>Gives the player the coins for watching a video.</summary>
internal static class VideoCoins
{
    private const string k_source = "AdRewarded";

    /// <summary>The coins that the player gets for a video, including the extra coins from active boosters.</summary>
    public static int Count => PlayerDataManager.Instance!.Boost(KvRemoteSettings.COINS_PER_REWARD, 0).Coins;

    /// <summary>Gives the coins for a video if it was watched to its end. AddCurrency adds those from boosters.</summary>
    public static void ResultAd(string adName, AdShowResult result, string error)
    {
        if (result != AdShowResult.Finished)
            return;
        PlayerDataManager.Instance!.AddCurrency(
            KvRemoteSettings.COINS_PER_REWARD, k_source, Guid.NewGuid().ToString(), pAutoSave: true);
        AudioManager.Instance?.PlayBayItem();
    }
}
