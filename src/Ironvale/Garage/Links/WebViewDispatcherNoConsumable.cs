/*
 * Searches only the non-consumable items for "Noconsumable" links, so a consumable's name needs
 * the other link.
 */
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Links;

public sealed class WebViewDispatcherNoConsumable : WebViewDispatcherIItemUpgrade
{
    public override string eventName => "Noconsumable";

    protected override IItemUpgrade? getItem(string name) => UpgradeLibrary.nonConsumableList.FindByName(name);
}
