using Ironvale.Engine.Graphics;
using Ironvale.Garage;
using Ironvale.Garage.Rewards;
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>Opens the panels where the player chooses, buys and repairs vehicles.</summary>
public sealed partial class WindowsManager
{
    /// <summary>Asks the player to pay for something.</summary>
    /// <param name="offer">What is for sale.</param>
    /// <param name="confirmAction">Called after the purchase.</param>
    /// <param name="backAction">Called when the question closes, also after the purchase.</param>
    public void ShowConfirmPay(Offer offer, Action? confirmAction, Action? backAction) =>
        Open<UIBayConfirm>(m_BayConfirmPanel, payment =>
        {
            payment.offer = offer;
            payment.confirmAction = confirmAction;
        }, backAction: backAction);

    /// <summary>Tells the player where to get coins.</summary>
    /// <param name="productId">The id of the product that the player wanted to buy.</param>
    /// <param name="backAction">Called when the player goes back.</param>
    public void ShowBayMoreCoins(string productId, Action? backAction) =>
        Open<UIMoreCoins>(m_MoreCoinsPanel, coins => coins.productID = productId, backAction: backAction);

    /// <summary>Asks the player whether to use up an item.</summary>
    public void ShowConfirmUsingItem(string title, string message, Texture? picture, Action? confirmAction, Action? backAction) =>
        Open<UIConfirmUsing>(m_ConfirmPanel, question =>
        {
            question.title = title;
            question.msg = message;
            question.textureConfirm = picture;
            question.confirmAction = confirmAction;
        }, backAction: backAction);

    /// <summary>Lets the player repair a vehicle that is too worn for a match, or choose another one.</summary>
    /// <param name="tankId">The id of the vehicle.</param>
    /// <param name="showVideo">Whether the player can pay by watching videos.</param>
    /// <param name="showChonseVehicle">Whether the player can choose another vehicle instead.</param>
    /// <param name="hideCurrentPanel">Whether to hide the current panel. Otherwise it stays visible behind the new one.</param>
    /// <param name="confirmAction">Called with the vehicle that was repaired or chosen.</param>
    /// <param name="backAction">Called when the panel closes, also after a repair.</param>
    public void ShowRepairConfir(
        string tankId, bool showVideo, bool showChonseVehicle, bool hideCurrentPanel, Action<string>? confirmAction,
        Action? backAction) =>
        Open<UIRepair>(m_ReapirPanel, repair =>
        {
            repair.tankID = tankId;
            repair.showVideo = showVideo;
            repair.showChonseVehicle = showChonseVehicle;
            repair.confirmAction = confirmAction;
        }, hideCurrentPanel, backAction);

    /// <summary>Lets the player choose a vehicle in the garage.</summary>
    /// <param name="tankId">The vehicle to show first; empty for the player's selected one.</param>
    /// <param name="selectInitialFocus">The control that has the focus first for keys and pads.</param>
    /// <param name="actionOnBack">Called when the garage closes and the previous panel returns, also after a choice.</param>
    /// <param name="tankSelect">Called with the chosen vehicle.</param>
    /// <param name="hideCurrentPanel">Whether to hide the current panel. Otherwise it stays visible behind the garage.</param>
    /// <param name="goBackWindowsWhenSelectTank">Whether the garage closes after the choice.</param>
    /// <param name="showVehicles">The ids of the only vehicles to show; empty for all.</param>
    /// <param name="forceEnable">The ids of vehicles to show even if the garage doesn't have them for sale.</param>
    public void ShowmUpgradePanel(
        string tankId, enumInitialFocus selectInitialFocus, Action? actionOnBack, Action<string>? tankSelect,
        bool hideCurrentPanel, bool goBackWindowsWhenSelectTank, string[]? showVehicles = null, string[]? forceEnable = null) =>
        Open<UIUpgradePanel>(m_UpgradePanel, garage =>
        {
            garage.InitialTankId = tankId;
            garage.ResultSelectedTanks = tankSelect;
            garage.changeVehicle = true;
            garage.selectInitialFocus = selectInitialFocus;
            garage.goBackWindowsWhenSelectTank = goBackWindowsWhenSelectTank;
            garage.forceEnabled = forceEnable;
            garage.showVehicles = showVehicles;
        }, hideCurrentPanel, actionOnBack);

    public void CloseBayConfirm() => LeaveIfCurrent(m_BayConfirmPanel);

    public void CloseBayMoreCoins() => LeaveIfCurrent(m_MoreCoinsPanel);

    public void CloseAllWindowsToUpgradePanel() => CloseAllWindowsTo(m_UpgradePanel);

    private void LeaveIfCurrent(Engine.UI.UiRect? panel)
    {
        if (panel is not null && currentPanel == panel)
            GoBackWindow();
    }
}
