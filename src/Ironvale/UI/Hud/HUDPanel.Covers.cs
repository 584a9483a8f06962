using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Covers over the whole battlefield: one until the first round begins, one between rounds, through which it is seen, and one
/// that hides how the next round is prepared.
/// </summary>
public sealed partial class HUDPanel
{
    // Covers are gone a little before the round begins, and shut before it is reset.
    private const float k_reserve = 0.5f;

    // How long the goal stays once the round has begun.
    private const float k_goalSeconds = 2;

    // How long the curtain takes to close and to open.
    private const float k_curtainSeconds = 0.4f;

    /// <summary>Shown until the first round fades it out.</summary>
    public UiGroup m_FadingScreen { get; set; } = null!;

    /// <summary>How to drive and shoot, on that cover.</summary>
    public SceneObject m_Controls { get; set; } = null!;

    /// <summary>Shown between rounds.</summary>
    public UiGroup m_EndRoundScreen { get; set; } = null!;

    /// <summary>Shut for a moment while everything takes its place for the next round.</summary>
    public UiGroup m_Curtain { get; set; } = null!;

    /// <summary>How the match is won. It outlasts the loading cover, which is gone too soon to read it.</summary>
    public UiGroup m_Goal { get; set; } = null!;

    public UiGroup endRoundScreen => m_EndRoundScreen;

    /// <summary>Uncovers the battlefield until shortly before the round begins.</summary>
    /// <param name="startDelay">Seconds until then.</param>
    public static void RoundStartingFade(float startDelay)
    {
        if (!InstanceExists)
            return;
        var loading = Instance.m_FadingScreen;
        var ending = Instance.m_EndRoundScreen;
        // A player who comes late still has the loading cover, whichever round it is for the others.
        Fade(loading.Object.Active ? loading : ending, 0, startDelay - k_reserve, () =>
            loading.Object.Active = ending.Object.Active = false);
        Fade(Instance.m_Curtain, 0, k_curtainSeconds, () => Instance.m_Curtain.Object.Active = false);
        // A level keeps its goal at the top, and the training has cards there.
        Instance.HideGoal(after: GameManager.IsMultiPlayerMode ? startDelay + k_goalSeconds : 0);
    }

    /// <summary>Covers the battlefield until shortly before the delay is over, then runs the action.</summary>
    public static void RoundEndingFade(float endDelay, Action covered)
    {
        if (!InstanceExists)
            return;
        Instance.CoverEndedRound();
        Fade(Instance.m_EndRoundScreen, 1, endDelay - k_reserve, () =>
        {
            covered();
            Instance.CloseCurtain();
        });
    }

    public static void HideEndRoundScreen() => Instance?.hideEndRoundScreen();

    public static void HideLoadScreen() => Instance?.hideLoadScreen();

    public void hideEndRoundScreen() => m_EndRoundScreen.Object.Active = m_Curtain.Object.Active = false;

    public void hideLoadScreen() => m_FadingScreen.Object.Active = false;

    /// <summary>Shows the cover of an ended round, without what a player who came late may still see: the loading cover and the
    /// match's goal.</summary>
    private void CoverEndedRound()
    {
        Tween.StopAll(m_FadingScreen);
        hideLoadScreen();
        HideGoal(after: 0);
        m_EndRoundScreen.Object.Active = true;
    }

    private void CloseCurtain()
    {
        // After the last round there is nothing to hide.
        if (m_isDecided || m_match is not { IsDecided: false })
            return;
        m_Curtain.Object.Active = true;
        Fade(m_Curtain, 1, k_curtainSeconds, static () => { });
    }

    private void HideGoal(float after) => Tween.Of(m_Goal).Wait(after)
        .To(() => m_Goal.Alpha, alpha => m_Goal.Alpha = alpha, 0, k_curtainSeconds)
        .Call(() => m_Goal.Object.Active = false).Play();

    private void CoverLoading()
    {
        Tween.StopAll(m_Goal);
        m_Goal.Alpha = 1;
        m_Goal.Object.Active = true;
        Tween.StopAll(m_Curtain);
        m_Curtain.Alpha = 0;
        m_Curtain.Object.Active = false;
        Tween.StopAll(m_FadingScreen);
        Tween.StopAll(m_EndRoundScreen);
        m_FadingScreen.Alpha = 1;
        // The training explains each control in its turn, on cards that lie at the same place.
        m_Controls.Active = GameSettings.Instance is not { gameType: NetworkGameType.Tutorial };
        m_EndRoundScreen.Alpha = 0;
        m_FadingScreen.Object.Active = true;
        m_EndRoundScreen.Object.Active = false;
    }

    private static void Fade(UiGroup cover, float to, float seconds, Action then)
    {
        Tween.StopAll(cover);
        Tween.Of(cover).To(() => cover.Alpha, alpha => cover.Alpha = alpha, to, MathF.Max(0, seconds)).Call(then).Play();
    }
}
