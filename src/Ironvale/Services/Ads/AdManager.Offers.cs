using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>When a video is offered unasked: some minutes after the last one, and at each start.</summary>
public sealed partial class AdManager
{
    private const int k_retry = 2000;

    private bool m_offerAD;

    public bool offerAD => m_offerAD && !LobbyManager.gameHostMultiplayerInProcess;

    /// <summary>Called when the program starts.</summary>
    public static void InitListener() => TimeEventManager.addListener(GameConsts.k_EVENT_ADS_OFFER, onListerEvent);

    /// <summary>Called a little later.</summary>
    public static void ScheduleEvent()
    {
        if (!TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_ADS_OFFER))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_ADS_OFFER, KvRemoteSettings.AD_TIME_TO_OFFER * 1000);
    }

    private static void onListerEvent(object? payload)
    {
        if (!InstanceExists)
        {
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_ADS_OFFER, k_retry);
            return;
        }
        Instance.m_offerAD = true;
        Instance.m_ShowCount = 0;
        // Once more when the program starts the next time.
        TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_ADS_OFFER, -1);
    }

    private void CheckOfferAd(bool pForceAdOffer)
    {
        if (!pForceAdOffer && m_ShowCount >= KvRemoteSettings.AD_MAX_PER_SESSION)
            return;
        m_offerAD = false;
        TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_ADS_OFFER, KvRemoteSettings.AD_TIME_TO_OFFER * 1000);
    }
}
