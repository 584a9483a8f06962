using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

/// <summary>
/// Asks whether to pay a price in coins. Who can't learns where coins come from, and finds the question again after that.
/// </summary>
public sealed class UIBayConfirm : Component
{
    public Button m_bb_Coins { get; set; } = null!;

    public Label m_txt_Title { get; set; } = null!;

    /// <summary>What is paid for.</summary>
    [NotAuthored] public string productID { get; set; } = "";

    /// <summary>The price; below 0 it can't be paid in coins.</summary>
    [NotAuthored] public int coins { get; set; }

    [NotAuthored] public PaymentAnswer? confirmAction { get; set; }

    [NotAuthored] public string title { get => m_txt_Title.Text; set => m_txt_Title.Text = value; }

    public void ClickBayWithCoins()
    {
        var player = PlayerDataManager.Instance!;
        if (!player.CanPlayerAffordPurchase(coins))
        {
            WindowsManager.Instance!.ShowBayMoreCoins(productID, null);
            return;
        }
        var transaction = Guid.NewGuid().ToString();
        player.RemoveCurrency(coins, "Bay - " + productID, transaction, pAutoSave: false);
        // Another question may follow, which has other settings.
        var paid = new ResultBayItem(true, productID, true, transaction);
        confirmAction?.Invoke(true, productID, true, transaction);
        WindowsManager.Instance?.CloseBayConfirm();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_BAY_ITEM, paid);
    }

    public void Cancel() => WindowsManager.Instance!.GoBackWindow(playSound: true);

    protected override void OnEnabled()
    {
        m_bb_Coins.Object.Active = coins >= 0;
        m_bb_Coins.Caption().Phrase = Phrase.Of("Geral.Price", coins);
        AnalyticsManager.ScreenVisit("Bay choose");
    }
}
