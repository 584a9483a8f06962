using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Tutorial;

/// <summary>Gives the player the coins with which to buy the first vehicle.</summary>
public sealed class UITutorialStep3GiftCoins : TutorialMoveBase
{
    private int m_coins;

    public Label m_txtCoins { get; set; } = null!;

    /// <summary>
    /// Gives the player the coins and goes on to the next step. The coins are given only once, however often this is called.
    /// </summary>
    public void nextStep()
    {
        if (StarterKit.GiveCoins(PlayerDataManager.Instance!, m_coins, autoSave: true))
            AudioManager.Instance?.PlayBayItem();
        tutorialManager.Next();
    }

    protected override void OnEnabled()
    {
        m_coins = KvRemoteSettings.InitialCoins;
        m_txtCoins.Text = $"+{Strings.FormatWithCulture(Strings.Coin, m_coins)}";
        if (StarterKit.HasCoins(PlayerDataManager.Instance!))
            tutorialManager.Next();
    }
}
