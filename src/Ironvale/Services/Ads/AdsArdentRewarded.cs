/*
 * Makes NetworkRewarded look for the network named "AdsArdent", with turn and permission from
 * remote settings.
 */
using Ironvale.Profile;

namespace Ironvale.Services;

public sealed class AdsArdentRewarded : NetworkRewarded
{
    public override string AdName => "AdsArdent";

    public override int Order => KvRemoteSettings.ADSARDENT_ORDER;

    protected override bool IsWanted => KvRemoteSettings.ADSARDENT_ENABLED;
}
