using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// Lets the player repair a vehicle whose durability is too low, for coins or by watching videos, or choose another vehicle.
/// </summary>
public sealed class UIRepair : Component
{
    private int m_TotalVideosToPlay;
    private int m_currentVideosToPlay;

    public string tankID { get; set; } = "";

    /// <summary>Called with the vehicle that was repaired or chosen.</summary>
    public Action<string>? confirmAction { get; set; }

    /// <summary>Whether the player can pay with videos.</summary>
    public bool showVideo { get; set; }

    /// <summary>Whether the player can choose another vehicle instead.</summary>
    public bool showChonseVehicle { get; set; }

    public Button m_bb_Coins { get; set; } = null!;

    public Button m_bb_Video { get; set; } = null!;

    public Button m_bb_ChangeVehicle { get; set; } = null!;

    /// <summary>The button that leads back; during a match, it opens the pause panel.</summary>
    public Button m_bb_Back { get; set; } = null!;

    /// <summary>The time until the vehicle has recovered by itself.</summary>
    public Label m_lb_Time { get; set; } = null!;

    /// <summary>The slider for the durability, from 0 to 100.</summary>
    public Slider? m_sl_Durability { get; set; }

    public AudioClip? m_FailBayVeichicleClip { get; set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>The price. A player who has fewer coins pays what is there, so that a vehicle can always be repaired.</summary>
    private static int Cost => Math.Min(KvRemoteSettings.RepairCost, Player.Currency);

    public void ClickReairWithCoins()
    {
        Offer.OfRepair(tankID).Buy(forWhatIsThere: true);
        GoOn();
    }

    public void ClickRepairWithVideo()
    {
        if (AdManager.Instance?.ShowRewardedVideo(ResultAd, pForceAdOffer: false) == true)
            return;
        WindowsManager.Instance!.ShowMessage(Strings.NoVideoRewarded);
        AudioManager.PlaySoundUI(m_FailBayVeichicleClip);
    }

    public void ClickChangeVehicle() => WindowsManager.Instance!.ShowmUpgradePanel(
        tankID, enumInitialFocus.selectTank, BackSeletedVehicle, BackSeletedVehicle, hideCurrentPanel: true,
        goBackWindowsWhenSelectTank: true);

    protected override void OnEnabled()
    {
        UIBackground.Instance?.DisableButtons();
        AdManager.Instance?.CacheAdRewarded();
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        m_TotalVideosToPlay = (int)MathF.Ceiling(KvRemoteSettings.RepairCost / (float)KvRemoteSettings.COINS_PER_REWARD);
        m_currentVideosToPlay = 0;
        m_bb_Video.Object.Active = showVideo && AdManager.Instance is { countProvidesRewarded: > 0 };
        m_bb_ChangeVehicle.Object.Active = showChonseVehicle;
        m_bb_Back.Caption().Phrase = Phrase.Of(
            WindowsManager.Instance is { inGameScene: true } ? "AbandonGamePanel.tx_title" : "Geral.Back");
        UpdatePrices();
        UpdateDurability(null);
        AnalyticsManager.ScreenVisit("Repair");
    }

    protected override void OnDisabled()
    {
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        UIBackground.Instance?.EnableButtons();
    }

    private void UpdatePrices()
    {
        m_bb_Coins.Caption().Phrase = Cost > 0 ? Phrase.Of("RepairPanel.bb_coins", Cost) : Phrase.Of("RepairPanel.bb_free");
        m_bb_Video.Caption().Phrase = Phrase.Of("RepairPanel.bb_Video", m_TotalVideosToPlay - m_currentVideosToPlay);
    }

    private void UpdateDurability(object? change)
    {
        var durability = Player.SelectedDurabilit(tankID);
        m_sl_Durability?.Value = durability;
        m_lb_Time.Phrase = Phrase.Of("RepairPanel.txt_time", Durability.GetTimeRemaining(durability).ToString2());
    }

    private void ResultAd(string name, AdShowResult result, string error)
    {
        if (result != AdShowResult.Finished)
            return;
        m_currentVideosToPlay++;
        if (m_currentVideosToPlay < m_TotalVideosToPlay)
            UpdatePrices();
        else
        {
            Player.RepairTank(tankID, pAutoSave: true);
            GoOn();
        }
    }

    private void GoOn()
    {
        AudioManager.Instance?.PlayBayItem();
        WindowsManager.Instance!.GoBackWindow(force: true);
        confirmAction?.Invoke(tankID);
    }

    private void BackSeletedVehicle(string vehicleId)
    {
        tankID = vehicleId;
        confirmAction?.Invoke(vehicleId);
    }

    /// <summary>
    /// Called when the garage was closed, also after a choice. If the durability of the vehicle is high enough now, this panel is
    /// closed too.
    /// </summary>
    private void BackSeletedVehicle()
    {
        var windows = WindowsManager.Instance!;
        var durability = Player.SelectedDurabilit(tankID);
        if (!(windows.inGameScene ? Durability.IsTooLowToReturn(durability) : Durability.IsTooLow(durability)))
            windows.GoBackWindow(force: true);
    }
}
