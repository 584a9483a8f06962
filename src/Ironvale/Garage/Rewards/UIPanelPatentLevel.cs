/*
 * Refills the carousel of ranks each time the component is enabled, one frame later, and then
 * moves it to the player's rank. Meanwhile OnFrame polls the pads and turns the carousel by one
 * screen.
 */
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>Shows all ranks in a carousel, and turns to the player's own.</summary>
public sealed class UIPanelPatentLevel : Component
{
    private static readonly PadControl[] k_next = [PadControl.RightBumper, PadControl.LeftStickRight, PadControl.DPadRight];
    private static readonly PadControl[] k_previous = [PadControl.LeftBumper, PadControl.LeftStickLeft, PadControl.DPadLeft];

    public LevelGlideScrollView m_LevelGlideScrollView { get; set; } = null!;

    protected override void OnEnabled()
    {
        AnalyticsManager.ScreenVisit("PatentLevel");
        StartRoutine(Load());
    }

    protected override void OnFrame()
    {
        // Forward is tested first, so if both directions step in the same frame, only the forward
        // turn happens.
        if (IsPushed(k_next))
            m_LevelGlideScrollView.NextScreen();
        else if (IsPushed(k_previous))
            m_LevelGlideScrollView.PreviousScreen();
    }

    private static bool IsPushed(PadControl[] controls) =>
        Array.Exists(controls, static control => InputDevices.Active[control].Steps);

    private IEnumerator<Wait?> Load()
    {
        yield return null;
        var ranks = ScoreManager.getScoreLevels();
        m_LevelGlideScrollView.Init(ranks, refresh: true);
        m_LevelGlideScrollView.JumpTo(0);
        // CalcLevel counts ranks from 1 and the carousel counts screens from 0, so rank 3 is
        // screen 2.
        m_LevelGlideScrollView.GoToScreen(ScoreManager.CalcLevel(PlayerDataManager.Instance!.Score) - 1);
    }
}
