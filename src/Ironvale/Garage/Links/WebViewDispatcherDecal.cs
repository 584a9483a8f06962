/*
 * Looks up a "Decal" link's first parameter in the decal list for the inherited onFire.
 */
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Links;

public sealed class WebViewDispatcherDecal : WebViewDispatcherIItemUpgrade
{
    public override string eventName => "Decal";

    protected override IItemUpgrade? getItem(string name) => UpgradeLibrary.DecalList.FindByName(name);
}
