using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Decides when the menu offers a video: some minutes after the first start of the program, and again some minutes after the
/// player has watched one. An offer that the player hasn't taken is made again at the next start of the program.
/// </summary>
public sealed partial class AdManager
{
    private const int k_retry = 2000;

    private bool m_offerAD;

    public bool offerAD => m_offerAD && !LobbyManager.gameHostMultiplayerInProcess;

    /// <summary>Starts listening for the scheduled offer. Called when the program starts.</summary>
    public static void InitListener() => TimeEventManager.addListener(GameConsts.k_EVENT_ADS_OFFER, onListerEvent);

    /// <summary>
    /// Schedules the next offer, unless one is scheduled already. Call it after the player's scheduled events are loaded.
    /// </summary>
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
        // A negative time schedules the next offer for the next start of the program.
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
