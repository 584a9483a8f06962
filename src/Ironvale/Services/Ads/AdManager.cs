using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Shows videos that players watch for rewards such as coins, through the providers on the same object. Without a provider the
/// game offers no videos.
/// </summary>
public sealed partial class AdManager : PersistentSingleton<AdManager>
{
    private const int k_cacheSize = 2;

    private readonly List<IAdRewarded> m_ListAdRewarded = [];
    private int m_currentAdRewarded;
    private ushort m_ShowCount;
    private ResultAdShow? m_pAction;

    /// <summary>Whether the list of providers is complete.</summary>
    public bool init { get; private set; }

    public int countProvidesRewarded
    {
        get
        {
            LazyLoad();
            return m_ListAdRewarded.Count;
        }
    }

    /// <summary>Whether a video is loaded and can be shown immediately.</summary>
    public bool isCached => m_ListAdRewarded.Exists(static provider => provider.isCached);

    /// <summary>Loads videos ahead. A video that is being watched isn't affected.</summary>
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

    /// <summary>
    /// Shows a video. Returns false when no provider has one, or when the player has watched as many as are allowed before the
    /// menu offers a video again.
    /// </summary>
    /// <param name="callback">Called once with how the video ended.</param>
    /// <param name="pForceAdOffer">True for a video that is shown despite that limit and doesn't count towards it.</param>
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

    /// <summary>Providers call this when their video has ended.</summary>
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
        // Cleared before the call, since the callback may start the next video.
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
