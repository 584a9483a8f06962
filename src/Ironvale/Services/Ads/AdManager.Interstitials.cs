using Ironvale.Match;
using Ironvale.Online.GamesRooms;

namespace Ironvale.Services;

/// <summary>
/// Shows advertisements that the player hasn't asked for, at most one in three minutes, and none while the online-games service
/// brings players together for a match. Each provider shows its first one as soon as it can, and later ones while a match is
/// paused. None comes while the player watches a video.
/// </summary>
public sealed partial class AdManager
{
    private const float k_TimeToNextShow = 180;

    private readonly List<IAdInterstitialGUI> m_ListAd = [];
    private int m_currentAdInterstitial;

    // Real seconds until the next advertisement may be shown.
    private float m_coundDownInterstitial;

    protected override void OnFrame()
    {
        if (m_ListAd.Count == 0)
            return;
        m_coundDownInterstitial -= Clock.RealFrameTime;
        if (m_coundDownInterstitial > 0 || m_pAction is not null || GPlayMultiplayer.HasInstance)
            return;
        if (m_ListAd.Exists(static provider => provider.FirstShow) && TryShow(onlyFirst: true))
            return;
        if (GameManager.Instance.IsAlive() && GameManager.GameInPause())
            TryShow(onlyFirst: false);
    }

    private bool TryShow(bool onlyFirst)
    {
        for (var i = 0; i < m_ListAd.Count; i++)
        {
            var provider = m_ListAd[m_currentAdInterstitial % m_ListAd.Count];
            m_currentAdInterstitial = (m_currentAdInterstitial + 1) % int.MaxValue;
            if ((onlyFirst && !provider.FirstShow) || !provider.TryShowAdInterstitial())
                continue;
            AnalyticsManager.AdStart(rewarded: false, provider.AdName);
            m_coundDownInterstitial = k_TimeToNextShow;
            return true;
        }
        return false;
    }
}
