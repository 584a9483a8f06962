using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>Reports visited screens, tutorial steps, advertisements and similar events.</summary>
public static partial class AnalyticsManager
{
    /// <param name="screenName">The screen's name.</param>
    /// <param name="eventData">
    /// Further details. In the events for the cloud backend, the first value is also appended to the screen's name.
    /// </param>
    public static void ScreenVisit(string screenName, params (string Key, object? Value)[] eventData)
    {
        var detail = eventData is [var first, ..] ? TextOf(first.Value) : "";
        WhenCloudStands(() => AnalyticsSink.App.Set("current_screen", detail.Length > 0 ? $"{screenName}_{detail}" : screenName));
        SendToEngine("screen_visit", [("screen_name", screenName), .. eventData]);
    }

    public static void ScreenVisitGameScreen(string sceneName) => ScreenVisit(sceneName);

    public static void ScreenVisitLeaderboard() => ScreenVisit("leaderboard");

    public static void ScreenVisitAchievements() => ScreenVisit("achievements");

    public static void ScreenVisitRecord() => ScreenVisit("Records");

    public static void ScreenVisitWaitingRoomUI() => ScreenVisit("WaitingRoomUI");

    public static void ScreenVisitCreateQuickGame() => ScreenVisit("CreateQuickGame");

    public static void ScreenVisitCreateWithInvitation() => ScreenVisit("CreateWithInvitation");

    public static void ScreenVisitAcceptFromInbox() => ScreenVisit("AcceptFromInbox");

    public static void UserSignup(string network, string userId)
    {
        WhenCloudStands(() =>
        {
            AnalyticsSink.App.Set("sign_up_method", network);
            AnalyticsSink.App.Set("user_id", userId);
        });
        SendToEngine("user_signup", ("authorization_network", network), ("user_id", userId));
    }

    /// <param name="rate">True if the player went to rate the game, false for a refusal, null for "later".</param>
    public static void AnalyticsLogRate(bool? rate) =>
        AnalyticsLogEvent("Play Games", "Rate App", $"Rate {rate?.ToString() ?? "late"}");

    /// <param name="rssId">The news item's id.</param>
    /// <param name="title">The news item's headline.</param>
    /// <param name="event">One of "new", "open", "close" and "click".</param>
    /// <param name="action">For a click, the item or vehicle to which the link leads.</param>
    public static void RSS(string rssId, string title, string @event, string? action = null)
    {
        if (action is null)
            LogCustomEvent("rss", ("rss_ID", rssId), ("title", title), ("event", @event));
        else
            LogCustomEvent("rss", ("rss_ID", rssId), ("title", title), ("event", @event), ("action", action));
    }

    public static void ReportJoystick(string joystick, bool standard, string inputDeviceClass, string deviceStyle) =>
        LogCustomEvent(
            "JoyInfo",
            ("joystick", joystick),
            ("inputDeviceClass", inputDeviceClass),
            ("deviceStyle", deviceStyle),
            ("standard", standard));

    public static void TutorialStart(string id) => SendToEngine("tutorial_start", ("tutorial_id", id));

    public static void TutorialStep(string id, int step) =>
        SendToEngine("tutorial_step", ("step_index", step), ("tutorial_id", id));

    public static void TutorialComplete(string id) => SendToEngine("tutorial_complete", ("tutorial_id", id));

    public static void TutorialSkip(string id) => SendToEngine("tutorial_skip", ("tutorial_id", id));

    public static void AdTryStart(bool rewarded) => LogCustomEvent("ad_try_Start", ("rewarded", rewarded));

    public static void AdNotAvaliable(bool rewarded) => LogCustomEvent("ad_unavailable", ("rewarded", rewarded));

    public static void AdFailed(bool rewarded, string network, string message) =>
        LogCustomEvent("ad_failed", ("rewarded", rewarded), ("network", network), ("logMsg", message));

    public static void AdStart(bool rewarded, string network) =>
        SendToEngine("ad_start", ("rewarded", rewarded), ("network", network));

    public static void AdComplete(bool rewarded, string network) =>
        SendToEngine("ad_complete", ("rewarded", rewarded), ("network", network));

    public static void AdSkip(bool rewarded, string network) =>
        SendToEngine("ad_skip", ("rewarded", rewarded), ("network", network));
}
