using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.Services;
using Ironvale.Tutorial;

namespace Ironvale.UI.Framework;

/// <summary>Opens the first panels when the program has loaded.</summary>
public sealed partial class WindowsManager
{
    private const float k_fadeMenuIn = 1.5f;

    // A player of the first rank is asked to rate the game when less than this percentage of the way to the second rank is left.
    private const float k_untouchedRank = 90;

    /// <summary>The tutorial in the menus.</summary>
    public MenuTutorial? m_MenuTutorial { get; set; }

    /// <summary>Opens the main menu after the program has loaded, and allows the tutorial to begin.</summary>
    public void StartWindowsManager()
    {
        Window.MayClose = MayCloseWindow;
        ChangeTo(m_MainPanel, fade: k_fadeMenuIn);
        if (PlayerDataManager.Instance?.unreadSave is { } unread)
            StartRoutine(coTellUnread(unread));
        else
            BeginMenus();
    }

    /// <summary>Tells the player first that progress is missing, because the tutorial or a question may follow.</summary>
    private IEnumerator<Wait?> coTellUnread(UnreadSave unread)
    {
        ShowMessage(unread.Describe());
        while (AnyModalActive())
            yield return null;
        BeginMenus();
    }

    private void BeginMenus()
    {
        CheckShowRate();
        if (PlayerDataManager.Instance is { ShowInitialTutorial: true } player)
            StartRoutine(coFirstStart(player));
        else
            m_MenuTutorial?.Begin();
    }

    /// <summary>Asks the player to rate the game after some progress, and again some days after the answer "later".</summary>
    public void CheckShowRate()
    {
        if (PlayerDataManager.Instance is not { ShowInitialTutorial: false, IsMsgRateShow: false } player)
            return;
        ScoreManager.ToNextLevel(player.Score, out var remaining, out _, out _);
        if ((player.Level > 1 || remaining < k_untouchedRank) && player.DateNextRate < Clock.UtcNow.ToLocalTime())
            ShowFormRate();
    }

    private IEnumerator<Wait?> coFirstStart(PlayerDataManager player)
    {
        if (ReturningPlayer.IsPossible)
        {
            Log.Info("wait firebase connected");
            ShowWait();
            var search = ReturningPlayer.Find(player);
            while (search.MoveNext())
                yield return search.Current;
            CloseWait();
        }
        m_MenuTutorial?.Begin();
    }
}
