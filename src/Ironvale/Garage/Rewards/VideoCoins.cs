using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>What a video is worth that was watched for coins.</summary>
internal static class VideoCoins
{
    private const string k_source = "AdRewarded";

    /// <summary>As many as arrive, with the boosters in use.</summary>
    public static int Count => PlayerDataManager.Instance!.Boost(KvRemoteSettings.COINS_PER_REWARD, 0).Coins;

    /// <summary>Pays for a video that was watched to its end.</summary>
    public static void ResultAd(string adName, AdShowResult result, string error)
    {
        if (result != AdShowResult.Finished)
            return;
        PlayerDataManager.Instance!.AddCurrency(
            KvRemoteSettings.COINS_PER_REWARD, k_source, Guid.NewGuid().ToString(), pAutoSave: true);
        AudioManager.Instance?.PlayBayItem();
    }
}
