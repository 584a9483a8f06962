/*
 * Keeps the bar in step with the player's data by listening to events while it is enabled.
 * OnEnabled subscribes and then fills in the current values, because changes made while the bar
 * was disabled didn't reach it; OnDisabled removes the same handlers. SocialChange is the common
 * refresh for coins, badge and account, whereas the score has its own path through UpdateScore.
 * Two routines that run on this component show and hide the buttons for boxes and videos.
 */
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// The bar above the menus, with the player's coins, score, rank and account, and buttons that lead to reward boxes and offers.
/// </summary>
public sealed class UIpn_user : Component
{
    private const float k_countSeconds = 1.5f;
    private const float k_restOpacity = 0.35f;

    /// <summary>
    /// The amount shown last, from which the next count starts.
    /// </summary>
    private int m_lastCoins;
    private NumberDisplay m_NumberDisplayCoins = null!;
    /// <summary>
    /// The running check of the box button, or null if none runs. It prevents a second one from
    /// starting beside it.
    /// </summary>
    private Routine? m_checkReward;

    public Label m_TxCoins { get; set; } = null!;

    public Label m_TxScore { get; set; } = null!;

    public Label m_TxUser { get; set; } = null!;

    /// <summary>The picture of the signed-in user.</summary>
    public Image m_ImUser { get; set; } = null!;

    /// <summary>The picture that is shown while there is no picture of a signed-in user.</summary>
    public SceneObject m_NoUser { get; set; } = null!;

    /// <summary>The badge of the player's rank.</summary>
    public Image m_ImMedal { get; set; } = null!;

    public Button m_btn_Coin { get; set; } = null!;

    public Button m_btn_Score { get; set; } = null!;

    /// <summary>The button to the reward boxes.</summary>
    public bbRewardTime m_bbRewardTime { get; set; } = null!;

    public UIbbAdOffer m_UIbbAdOffer { get; set; } = null!;

    /// <summary>
    /// The buttons for boxes, videos and the player's page. They become pale while the bar's buttons can't be pressed.
    /// </summary>
    public UiGroup[] m_Ways { get; set; } = [];

    /// <summary>The group with the whole bar.</summary>
    public UiGroup m_canvasGroup { get; set; } = null!;

    public bool isButtonsEnable => m_canvasGroup.Interactable;

    public void DisableButtons() => Switch(isOn: false);

    public void EnableButtons() => Switch(isOn: true);

    public void ClickPatentPanel() => WindowsManager.Instance!.ChangeToNextLevelPanel();

    public void ClickBayCoins() => WindowsManager.Instance!.ShowBayMoreCoins("", null);

    public void ClickUsePanel() => WindowsManager.Instance!.ChangeToUsePanel();

    protected override void OnCreated()
    {
        m_NumberDisplayCoins = m_TxCoins.Object.Get<NumberDisplay>() ?? m_TxCoins.Object.Add<NumberDisplay>();
        // The clicks are added here and not in OnEnabled, so that showing the bar again doesn't
        // add them twice.
        m_btn_Score.Clicked.Add(ClickPatentPanel);
        m_btn_Coin.Clicked.Add(ClickBayCoins);
    }

    protected override void OnEnabled()
    {
        TimeEventManager.addListener(GameConsts.k_EVENT_REWARD_CHANGE, ShowHideRewardButton);
        TimeEventManager.addListener(GameConsts.k_EVENT_USERDATA_MODIFY, OnUserChanged);
        SocialManager.Instance?.OnChangeLogin += SocialChange;
        Texts.Changed += SocialChange;
        if (PlayerDataManager.Instance is { } player)
        {
            // Must be set before SocialChange runs below. The count then starts and ends at the
            // same amount, instead of running up from an old one each time the bar appears.
            m_lastCoins = player.CurrencyWithRound;
            UpdateScore(player.ScoreWithRound);
            player.OnCurrencyChanged += OnCurrencyChanged;
            player.OnScoreChanged += OnScoreChanged;
        }
        SocialChange();
        // The event may have come while the bar was disabled, so the state is checked once by
        // hand. The payload isn't used.
        ShowHideRewardButton(null);
        StartRoutine(m_UIbbAdOffer.CheckAdOffer());
    }

    protected override void OnDisabled()
    {
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_REWARD_CHANGE, ShowHideRewardButton);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_USERDATA_MODIFY, OnUserChanged);
        SocialManager.Instance?.OnChangeLogin -= SocialChange;
        Texts.Changed -= SocialChange;
        PlayerDataManager.Instance?.OnCurrencyChanged -= OnCurrencyChanged;
        PlayerDataManager.Instance?.OnScoreChanged -= OnScoreChanged;
        // If the old routine were kept here, the ??= in ShowHideRewardButton would start no new
        // one after the next enabling.
        m_checkReward = null;
    }

    private void Switch(bool isOn)
    {
        m_canvasGroup.Interactable = isOn;
        foreach (var way in m_Ways)
            way.Alpha = isOn ? 1 : k_restOpacity;
    }

    private void OnUserChanged(object? payload) => SocialChange();

    private void OnCurrencyChanged(string userId, int coins)
    {
        // The event names the user it is about; changes for anyone but the current user are
        // ignored.
        if (userId == PlayerDataManager.Instance!.CurrentUserID)
            UpdateCurrency(coins);
    }

    private void OnScoreChanged(string userId, uint score)
    {
        if (userId == PlayerDataManager.Instance!.CurrentUserID)
            UpdateScore(score);
    }

    private void UpdateCurrency(int coins)
    {
        // Reads m_lastCoins before the next line overwrites it. After 500 coins, a change to 650
        // counts from 500 to 650, and the next change starts at 650.
        m_NumberDisplayCoins.SetTargetValue(m_lastCoins, coins, Strings.Coin, k_countSeconds);
        m_lastCoins = coins;
    }

    /// <summary>
    /// The division drops the remainder: 999 is shown as 999, and 1999 as 1k.
    /// </summary>
    private void UpdateScore(uint score) => m_TxScore.Text = score < 1000 ? $"{score}" : $"{score / 1000}k";

    private void SocialChange()
    {
        if (PlayerDataManager.Instance is { } player)
        {
            UpdateCurrency(player.CurrencyWithRound);
            // Levels count from 1 and the list from 0. A level outside the list gives no texture
            // instead of an exception.
            m_ImMedal.Texture = UpgradeLibrary.patents.ElementAtOrDefault(player.Level - 1);
        }
        var account = SocialManager.Instance;
        m_TxUser.Text = account is { authenticated: true } ? account.userName : "";
        m_TxUser.Object.Active = m_TxUser.Text.Length > 0;
        m_ImUser.Texture = account?.userImage;
        // Exactly one of the two pictures is active, depending on whether the account has supplied
        // a texture.
        m_ImUser.Object.Active = m_ImUser.Texture is not null;
        m_NoUser.Active = !m_ImUser.Object.Active;
    }

    private void ShowHideRewardButton(object? payload)
    {
        if (RewardByTime.RewardInPause)
        {
            // The event can come again while the check is running, and then the same routine goes
            // on.
            m_checkReward ??= StartRoutine(m_bbRewardTime.CheckAd());
            return;
        }
        // The routine must stop before the button is hidden, or its next check could show the
        // button again.
        m_checkReward?.Stop();
        m_checkReward = null;
        m_bbRewardTime.Object.Active = false;
    }
}
