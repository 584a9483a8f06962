/*
 * Stores the player's decision about rating: yes and no set IsMsgRateShow, while later and going
 * back only move DateNextRate. OnCreated connects the buttons, OnEnabled marks the question as
 * open, and each button's handler ends the question through Close.
 */
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.UI.Framework;

/// <summary>Asks the player to rate the game.</summary>
public sealed class UIRate : Component
{
    private const int k_daysToNextRate = 3;

    private bool m_isOpen;

    public Button m_ButtonYes { get; set; } = null!;

    public Button m_ButtonLate { get; set; } = null!;

    public Button m_ButtonNo { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    public void OnClickRate()
    {
        AnalyticsManager.AnalyticsLogRate(true);
        Player.IsMsgRateShow = true;
        Player.ReportDeed(Player.CurrentUserID, Deed.RateGame);
        Player.SaveDataAsync();
        Close();
        KvSystemInfo.RateApp();
    }

    public void OnClickNo()
    {
        AnalyticsManager.AnalyticsLogRate(false);
        Player.IsMsgRateShow = true;
        Player.SaveDataAsync();
        Close();
    }

    public void OnClickLate()
    {
        Postpone();
        Close();
    }

    /// <summary>Postpones the question when the player goes back instead of answering.</summary>
    public void OnClickBack()
    {
        if (m_isOpen)
            Postpone();
    }

    public void Close()
    {
        // Cleared before the step back, so that OnClickBack, if it is called from then on, doesn't
        // postpone a question that a button has already answered.
        m_isOpen = false;
        WindowsManager.Instance!.GoBackWindow();
    }

    protected override void OnCreated()
    {
        m_ButtonYes.Clicked.Add(OnClickRate);
        m_ButtonLate.Clicked.Add(OnClickLate);
        m_ButtonNo.Clicked.Add(OnClickNo);
    }

    protected override void OnEnabled()
    {
        m_isOpen = true;
        AnalyticsManager.ScreenVisit("ReteApp");
    }

    private static void Postpone()
    {
        AnalyticsManager.AnalyticsLogRate(null);
        // Counted from now in local time, so an answer at 18:00 on the 1st gives 18:00 on the 4th.
        Player.DateNextRate = Clock.UtcNow.ToLocalTime().AddDays(k_daysToNextRate);
        Player.SaveDataAsync();
    }
}
