using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Links;

/// <summary>An item among those of its family.</summary>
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
        // A grid that is open shows another family, at that family's prices, so it opens anew.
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

    /// <summary>Null when the catalogue has no such item.</summary>
    protected abstract IItemUpgrade? getItem(string name);
}
