/*
 * Ties NetworkRewarded to the network named k_name, with its turn and permission taken from remote
 * settings.
 */
using Ironvale.Profile;

namespace Ironvale.Services;

public sealed class AdMobRewarded : NetworkRewarded
{
    public const string k_name = "AdMob";

    public override string AdName => k_name;

    public override int Order => KvRemoteSettings.ADMOB_ORDER;

    protected override bool IsWanted => KvRemoteSettings.ADMOB_ENABLED;
}
