using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>The main menu.</summary>
public sealed class UIMainPanel : Component
{
    // The mode that m_bb_mode names; null while that button is hidden.
    private ModeDetails? m_mode;

    /// <summary>The name of the signed-in user.</summary>
    public Label m_textUser { get; set; } = null!;

    /// <summary>The button to the reward boxes.</summary>
    public bbRewardTime m_bbRewardTime { get; set; } = null!;

    public UIbbAdOffer m_UIbbAdOffer { get; set; } = null!;

    public Button m_bb_play { get; set; } = null!;

    /// <summary>The button that names the mode which <see cref="Play"/> starts, and changes it.</summary>
    public Button m_bb_mode { get; set; } = null!;

    public Button m_bb_garage { get; set; } = null!;

    /// <summary>
    /// Starts a match against bots on a random map, in the mode that the player chose last. A player without a vehicle gets the
    /// training instead, and one whose vehicle is too worn has to repair it first.
    /// </summary>
    public void Play()
    {
        var player = PlayerDataManager.Instance!;
        if (!player.IsAnyTankUnlocked)
        {
            startTutorial();
            return;
        }
        if (Durability.IsTooLow(player.SelectedDurabilit(player.SelectedTank)))
        {
            WindowsManager.Instance!.ShowRepairConfir(
                player.SelectedTank, showVideo: false, showChonseVehicle: false, hideCurrentPanel: false, _ => Play(),
                backAction: null);
            return;
        }
        LobbyManager.Instance!.PlayAgainstBots(
            GameConsts.K_RANDOM_SCENE, GameSettings.Instance!.modeList.GetIndexOfLastChoice());
    }

    /// <summary>Chooses the next mode for battles against bots.</summary>
    public void ChangeMode()
    {
        var modes = GameSettings.Instance!.modeList;
        var next = modes.GetIndexOfLastChoice();
        do
            next = (next + 1) % modes.Count;
        while (!modes[next].enabled);
        kvPlayerPrefs.Mode = modes[next].Id;
    }

    public void startTutorial() => LobbyManager.Instance!.StartTutorial();

    public void UpdateTextButton() =>
        m_textUser.Text = SocialManager.Instance is { authenticated: true } account ? account.userName : Strings.NaoLogado;

    protected override void OnFirstFrame()
    {
        UpdateTextButton();
        Texts.Changed += OnChangeLanguage;
        SocialManager.Instance?.OnChangeLogin += UpdateTextButton;
    }

    protected override void OnFrame()
    {
        // A player without a vehicle gets the training, which has no modes.
        var mode = PlayerDataManager.Instance is { IsAnyTankUnlocked: true }
            && GameSettings.Instance?.modeList is { Count: > 0 } modes
            ? modes[modes.GetIndexOfLastChoice()]
            : null;
        if (mode == m_mode)
            return;
        m_mode = mode;
        m_bb_mode.Object.Active = mode is not null;
        if (mode is not null)
            m_bb_mode.Caption().Phrase = Phrase.Of("MainPanel.bb_mode", Phrase.Of(mode.NameTag));
    }

    protected override void OnDestroyed()
    {
        Texts.Changed -= OnChangeLanguage;
        SocialManager.Instance?.OnChangeLogin -= UpdateTextButton;
    }

    private void OnChangeLanguage() => UpdateTextButton();

    protected override void OnEnabled()
    {
        StartRoutine(m_bbRewardTime.CheckAd());
        StartRoutine(m_UIbbAdOffer.CheckAdOffer());
        AnalyticsManager.ScreenVisit("main_menu");
    }
}
