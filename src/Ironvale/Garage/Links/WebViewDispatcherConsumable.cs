/*
 * Finds a "Consumable" link's item among the consumables; if the result is null, nothing opens.
 */
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Links;

public sealed class WebViewDispatcherConsumable : WebViewDispatcherIItemUpgrade
{
    public override string eventName => "Consumable";

    protected override IItemUpgrade? getItem(string name) => UpgradeLibrary.ConsumableList.FindByName(name);
}
