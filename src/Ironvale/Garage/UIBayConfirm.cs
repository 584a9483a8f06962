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

    public Offer offer { get; set; } = null!;

    /// <summary>Called after the purchase.</summary>
    public Action? confirmAction { get; set; }

    public void ClickBayWithCoins()
    {
        // The callback may open another question, which changes the properties.
        var bought = offer;
        if (!bought.Buy())
        {
            WindowsManager.Instance!.ShowBayMoreCoins(bought.Product, null);
            return;
        }
        confirmAction?.Invoke();
        WindowsManager.Instance?.CloseBayConfirm();
        TimeEventManager.PostNotification(
            GameConsts.k_EVENT_GAME_BAY_ITEM, new ResultBayItem(true, bought.Product, true, bought.Payment));
    }

    public void Cancel() => WindowsManager.Instance!.GoBackWindow(playSound: true);

    protected override void OnEnabled()
    {
        m_bb_Coins.Object.Active = offer.Price >= 0;
        if (offer.IsAffordable)
            Ask();
        else
            TellWhatIsMissing();
        PlayerDataManager.Instance!.OnCurrencyChanged += AskAgain;
        AnalyticsManager.ScreenVisit("Bay choose");
    }

    protected override void OnDisabled() => PlayerDataManager.Instance?.OnCurrencyChanged -= AskAgain;

    private void Ask()
    {
        m_txt_Title.Text = offer.Hindrance.Length > 0 ? $"{offer.Question}\n<size=18>{offer.Hindrance}</size>" : offer.Question;
        m_bb_Coins.Caption().Phrase = Phrase.Of("Geral.Price", offer.Price);
    }

    private void TellWhatIsMissing()
    {
        var player = PlayerDataManager.Instance!;
        // Coins earned in the running round are shown to the player, but can't be spent before its end. If there are any, the
        // text says so.
        var text = player.roundCurrency > 0 ? "BayConfirmPanel.tx_missingInRound" : "BayConfirmPanel.tx_missing";
        m_txt_Title.Phrase = Phrase.Of(text, offer.Price - player.Currency, player.roundCurrency);
        m_bb_Coins.Caption().Phrase = Phrase.Of("UpgradePanel.bb_bay3");
    }

    /// <summary>Shows the question if the player has got enough coins meanwhile.</summary>
    private void AskAgain(string userId, int balance)
    {
        if (offer.IsAffordable)
            Ask();
    }
}
