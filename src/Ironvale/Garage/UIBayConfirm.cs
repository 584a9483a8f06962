using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

/// <summary>
/// Asks the player to confirm a price in coins. If the player has too few, it shows how many are missing and leads to ways to get
/// coins. The question appears once the player has enough.
/// </summary>
public sealed class UIBayConfirm : Component
{
    public Button m_bb_Coins { get; set; } = null!;

    public Label m_txt_Title { get; set; } = null!;

    /// <summary>The id of the product.</summary>
    [NotAuthored] public string productID { get; set; } = "";

    /// <summary>The price; negative if the product can't be paid in coins.</summary>
    [NotAuthored] public int coins { get; set; }

    /// <summary>The id of the payment, from <see cref="PaymentId"/>.</summary>
    [NotAuthored] public string transaction { get; set; } = "";

    [NotAuthored] public PaymentAnswer? confirmAction { get; set; }

    /// <summary>The question.</summary>
    [NotAuthored] public string title { get; set; } = "";

    public void ClickBayWithCoins()
    {
        var player = PlayerDataManager.Instance!;
        if (!player.CanPlayerAffordPurchase(coins))
        {
            WindowsManager.Instance!.ShowBayMoreCoins(productID, null);
            return;
        }
        player.RemoveCurrency(coins, "Bay - " + productID, transaction, pAutoSave: false);
        // The result is created before the callback runs, because the callback may open another question, which changes
        // the properties.
        var paid = new ResultBayItem(true, productID, true, transaction);
        confirmAction?.Invoke(productID, transaction);
        WindowsManager.Instance?.CloseBayConfirm();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_BAY_ITEM, paid);
    }

    public void Cancel() => WindowsManager.Instance!.GoBackWindow(playSound: true);

    protected override void OnEnabled()
    {
        m_bb_Coins.Object.Active = coins >= 0;
        if (PlayerDataManager.Instance!.CanPlayerAffordPurchase(coins))
            Ask();
        else
            TellWhatIsMissing();
        PlayerDataManager.Instance.OnCurrencyChanged += AskAgain;
        AnalyticsManager.ScreenVisit("Bay choose");
    }

    protected override void OnDisabled() => PlayerDataManager.Instance?.OnCurrencyChanged -= AskAgain;

    private void Ask()
    {
        m_txt_Title.Text = title;
        m_bb_Coins.Caption().Phrase = Phrase.Of("Geral.Price", coins);
    }

    private void TellWhatIsMissing()
    {
        var player = PlayerDataManager.Instance!;
        // Coins earned in the running round are shown to the player, but can't be spent before its end. If there are any, the
        // text says so.
        var text = player.roundCurrency > 0 ? "BayConfirmPanel.tx_missingInRound" : "BayConfirmPanel.tx_missing";
        m_txt_Title.Phrase = Phrase.Of(text, coins - player.Currency, player.roundCurrency);
        m_bb_Coins.Caption().Phrase = Phrase.Of("UpgradePanel.bb_bay3");
    }

    /// <summary>Shows the question if the player has got enough coins meanwhile.</summary>
    private void AskAgain(string userId, int balance)
    {
        if (PlayerDataManager.Instance!.CanPlayerAffordPurchase(coins))
            Ask();
    }
}
