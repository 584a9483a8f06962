using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Links;

/// <summary>Handles links to a vehicle: opens the garage and shows the vehicle there.</summary>
public sealed class WebViewDispatcherVehicle : WebViewDispatcherBase, IListJsEvent
{
    public string eventName => "Vehicle";

    public void onFire(string[] parameters)
    {
        if (parameters.Length == 0 || TankLibrary.GetTankIndexForId(parameters[0]) is not (>= 0 and var index))
            return;
        // Links may write the id with other capitals, so the catalogue's id is used from here on.
        var name = TankLibrary.GetTankDataForIndex(index).id;
        var (filter, forced) = extractParans(parameters, name);
        TellClick(name);
        var windows = WindowsManager.Instance!;
        windows.CloseAllWindowsTo(windows.mainPainel);
        windows.ShowmUpgradePanel(
            name, enumInitialFocus.selectTank, null, null, hideCurrentPanel: true, goBackWindowsWhenSelectTank: true, filter,
            forced);
    }
}
