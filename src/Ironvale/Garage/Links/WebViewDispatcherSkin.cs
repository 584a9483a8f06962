/*
 * Resolves "Skin" links through the skin list; the inherited onFire then opens the skin's family.
 */
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Links;

public sealed class WebViewDispatcherSkin : WebViewDispatcherIItemUpgrade
{
    public override string eventName => "Skin";

    protected override IItemUpgrade? getItem(string name) => UpgradeLibrary.skinList.FindByName(name);
}
