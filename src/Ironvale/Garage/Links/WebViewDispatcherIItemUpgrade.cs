using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Links;

/// <summary>
/// Handles links to an item: opens the grid of upgrades with the item's family, such as all mines, and chooses the item.
/// </summary>
public abstract class WebViewDispatcherIItemUpgrade : WebViewDispatcherBase, IListJsEvent
{
    public abstract string eventName { get; }

    public void onFire(string[] parameters)
    {
        if (parameters.Length == 0 || getItem(parameters[0]) is not { } item)
            return;
        var (filter, forced) = extractParans(parameters, parameters[0]);
        UpgradeLibrary.GetFamilyUpgrade("", item.family, out var family, out var mine, out var title, filter ?? []);
        if (family is null)
            return;
        TellClick(parameters[0]);
        // An open grid may show another family with other prices, so it is closed first.
        var windows = WindowsManager.Instance!;
        windows.CloseAllWindowsTo(windows.mainPainel);
        UILayoutGridUpgrade.s_UpgradeParams = new UILayoutGridUpgrade.UpgradeParams
        {
            lestSelectedItem = item,
            tree = family.tree,
            Family = family,
            MyItems = mine ?? [],
            title = title,
            tankId = PlayerDataManager.Instance!.SelectedTank,
            forceEnableItens = forced,
        };
        windows.ChangeTo(windows.m_Upgrade_Panel2, saveHistory: true);
    }

    /// <summary>Finds the item in the catalogue; null if it doesn't exist.</summary>
    protected abstract IItemUpgrade? getItem(string name);
}
