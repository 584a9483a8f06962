using Ironvale.Engine.Graphics;
using Ironvale.Garage;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>Opens the panels where vehicles are chosen, paid for and repaired.</summary>
public sealed partial class WindowsManager
{
    /// <summary>Whether the garage or its upgrades are shown, perhaps under a dialog.</summary>
    public bool IsInGarage => m_UpgradePanel is { Object.Active: true } || m_Upgrade_Panel2 is { Object.Active: true };

    /// <summary>Asks whether to pay a price in coins.</summary>
    /// <param name="title">The question.</param>
    /// <param name="productId">What is paid for.</param>
    /// <param name="coins">The price.</param>
    /// <param name="confirmAction">Runs when it was paid.</param>
    /// <param name="backAction">Runs when the player goes back instead.</param>
    public void ShowConfirmPay(
        string title, string productId, int coins, PaymentAnswer? confirmAction, Action? backAction) =>
        Open<UIBayConfirm>(m_BayConfirmPanel, payment =>
        {
            payment.title = title;
            payment.productID = productId;
            payment.coins = coins;
            payment.confirmAction = confirmAction;
        }, backAction: backAction);

    /// <summary>Says where coins come from.</summary>
    /// <param name="productId">What the player wanted to buy.</param>
    /// <param name="backAction">Runs when the player goes back.</param>
    public void ShowBayMoreCoins(string productId, Action? backAction) =>
        Open<UIMoreCoins>(m_MoreCoinsPanel, coins => coins.productID = productId, backAction: backAction);

    /// <summary>Asks whether to use an item up.</summary>
    public void ShowConfirmUsingItem(string title, string message, Texture? picture, Action? confirmAction, Action? backAction) =>
        Open<UIConfirmUsing>(m_ConfirmPanel, question =>
        {
            question.title = title;
            question.msg = message;
            question.textureConfirm = picture;
            question.confirmAction = confirmAction;
        }, backAction: backAction);

    /// <summary>Shows the ways out for a vehicle that is too worn.</summary>
    /// <param name="tankId">The vehicle.</param>
    /// <param name="showVideo">Whether videos are offered as a price.</param>
    /// <param name="showChonseVehicle">Whether another vehicle may be chosen instead.</param>
    /// <param name="hideCurrentPanel">Otherwise it lies over the current panel.</param>
    /// <param name="confirmAction">Gets the vehicle that was repaired or chosen.</param>
    /// <param name="backAction">Runs when the player goes back.</param>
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
    /// <param name="tankId">The one to begin with; empty for the player's own.</param>
    /// <param name="selectInitialFocus">Where keys and pads begin.</param>
    /// <param name="actionOnBack">Runs when the player leaves without a choice.</param>
    /// <param name="tankSelect">Gets the choice.</param>
    /// <param name="hideCurrentPanel">Otherwise the panel below stays shown.</param>
    /// <param name="goBackWindowsWhenSelectTank">Whether the choice leads back.</param>
    /// <param name="showVehicles">The only vehicles to show; empty for all.</param>
    /// <param name="forceEnable">Vehicles to show although the catalogue has them switched off.</param>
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
