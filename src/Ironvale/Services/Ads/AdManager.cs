using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Shows videos that players watch for coins, boxes or repairs, through whichever providers sit beside it. Without any, nothing
/// is offered and nobody waits.
/// </summary>
public sealed partial class AdManager : PersistentSingleton<AdManager>
{
    private const int k_cacheSize = 2;

    private readonly List<IAdRewarded> m_ListAdRewarded = [];
    private int m_currentAdRewarded;
    private ushort m_ShowCount;
    private ResultAdShow? m_pAction;

    /// <summary>Whether the providers are known.</summary>
    public bool init { get; private set; }

    public int countProvidesRewarded
    {
        get
        {
            LazyLoad();
            return m_ListAdRewarded.Count;
        }
    }

    /// <summary>Whether a video can be shown at once.</summary>
    public bool isCached => m_ListAdRewarded.Exists(static provider => provider.isCached);

    /// <summary>Has videos loaded. Whoever watches one now still gets the reward.</summary>
    public void CacheAdRewarded()
    {
        LazyLoad();
        for (var i = 0; i < Math.Min(m_ListAdRewarded.Count, k_cacheSize); i++)
        {
            var provider = m_ListAdRewarded[(m_currentAdRewarded + i) % m_ListAdRewarded.Count];
            if (!provider.isCached)
                provider.CacheAdRewarded();
        }
    }

    /// <summary>False when there is none, or when the player has seen enough of them for a while.</summary>
    /// <param name="callback">Hears how it ended.</param>
    /// <param name="pForceAdOffer">Whether it counts as no request of the player's.</param>
    public bool ShowRewardedVideo(ResultAdShow callback, bool pForceAdOffer)
    {
        if (countProvidesRewarded == 0 || (!pForceAdOffer && m_ShowCount >= KvRemoteSettings.AD_MAX_PER_SESSION))
            return false;
        AnalyticsManager.AdTryStart(rewarded: true);
        GameManager.Pause();
        for (var i = 0; i < m_ListAdRewarded.Count; i++)
        {
            var provider = m_ListAdRewarded[m_currentAdRewarded % m_ListAdRewarded.Count];
            m_currentAdRewarded = (m_currentAdRewarded + 1) % int.MaxValue;
            if (!provider.AdEnabled)
                continue;
            m_pAction = callback;
            if (!provider.TryShowAdRewarded())
            {
                provider.CacheAdRewarded();
                continue;
            }
            if (!pForceAdOffer)
                m_ShowCount++;
            AnalyticsManager.AdStart(rewarded: true, provider.AdName);
            CheckOfferAd(pForceAdOffer);
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(2), CacheAdRewarded));
            return true;
        }
        m_pAction = null;
        GameManager.Resume();
        AnalyticsManager.AdNotAvaliable(rewarded: true);
        return false;
    }

    /// <summary>Called by providers when the video that is shown has ended.</summary>
    public void ResultAd(string adName, AdShowResult result, string error)
    {
        GameManager.Resume();
        switch (result)
        {
            case AdShowResult.Failed:
                Log.Warning("The ad failed to be shown." + error);
                AnalyticsManager.AdFailed(rewarded: true, adName, error);
                break;
            case AdShowResult.Skipped:
                Log.Info("The ad was skipped before reaching the end.");
                AnalyticsManager.AdSkip(rewarded: true, adName);
                break;
            case AdShowResult.Finished:
                Log.Info("The ad was successfully shown.");
                AnalyticsManager.AdComplete(rewarded: true, adName);
                break;
        }
        // The next one is watched for another reward.
        var viewer = m_pAction;
        m_pAction = null;
        viewer?.Invoke(adName, result, error);
    }

    protected override void OnFirstFrame() => LazyLoad();

    private void LazyLoad()
    {
        if (init)
            return;
        init = true;
        m_ListAd.AddRange(Object.GetAll<IAdInterstitialGUI>().Where(static provider => provider.AdEnabled));
        m_ListAdRewarded.AddRange(
            Object.GetAll<IAdRewarded>().Where(static provider => provider.AdEnabled).OrderBy(static provider => provider.Order));
    }
}
