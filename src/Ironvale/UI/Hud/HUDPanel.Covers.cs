using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// The covers over the whole battlefield: one until the first round begins, a transparent one between rounds, and the curtain,
/// which hides how the next round is prepared.
/// </summary>
public sealed partial class HUDPanel
{
    // The covers have faded out this many seconds before a round begins, and have faded in this many seconds before the next
    // round is prepared.
    private const float k_reserve = 0.5f;

    // The seconds for which the goal stays visible after the round has begun.
    private const float k_goalSeconds = 2;

    // The seconds in which the curtain closes or opens.
    private const float k_curtainSeconds = 0.4f;

    /// <summary>The loading cover, which is shown until the first round begins.</summary>
    public UiGroup m_FadingScreen { get; set; } = null!;

    /// <summary>The picture on the loading cover. It is gone before the battlefield can be seen through the cover.</summary>
    public UiGroup m_LoadingPicture { get; set; } = null!;

    /// <summary>The hints for driving and shooting on the loading cover.</summary>
    public SceneObject m_Controls { get; set; } = null!;

    /// <summary>The cover between rounds.</summary>
    public UiGroup m_EndRoundScreen { get; set; } = null!;

    /// <summary>The curtain that hides how everything is placed for the next round.</summary>
    public UiGroup m_Curtain { get; set; } = null!;

    /// <summary>
    /// The text with the goal of the match. In multiplayer modes it stays longer than the loading cover, which is gone too soon
    /// to read it.
    /// </summary>
    public UiGroup m_Goal { get; set; } = null!;

    public UiGroup endRoundScreen => m_EndRoundScreen;

    /// <summary>Fades the covers out before a round begins.</summary>
    /// <param name="startDelay">The seconds until the round begins.</param>
    public static void RoundStartingFade(float startDelay)
    {
        if (!InstanceExists)
            return;
        var loading = Instance.m_FadingScreen;
        var ending = Instance.m_EndRoundScreen;
        // A player who joins late still sees the loading cover, even if others begin a later round.
        Fade(loading.Object.Active ? loading : ending, 0, startDelay - k_reserve, () =>
            loading.Object.Active = ending.Object.Active = false);
        Fade(Instance.m_LoadingPicture, 0, k_curtainSeconds, static () => { });
        Fade(Instance.m_Curtain, 0, k_curtainSeconds, () => Instance.m_Curtain.Object.Active = false);
        // Only in multiplayer modes does the goal stay after the round has begun: levels also show it at the top, and the
        // training shows its instructions at the same place.
        Instance.HideGoal(after: GameManager.IsMultiPlayerMode ? startDelay + k_goalSeconds : 0);
    }

    /// <summary>
    /// Fades the cover in after a round. This takes k_reserve seconds less than the given delay; then the action is called.
    /// </summary>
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

    /// <summary>
    /// Shows the cover of an ended round. The loading cover and the goal, which a player who joined late may still see, are
    /// hidden.
    /// </summary>
    private void CoverEndedRound()
    {
        Tween.StopAll(m_FadingScreen);
        hideLoadScreen();
        HideGoal(after: 0);
        m_EndRoundScreen.Object.Active = true;
    }

    private void CloseCurtain()
    {
        // After the last round, no other round is prepared.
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
        Tween.StopAll(m_LoadingPicture);
        m_FadingScreen.Alpha = m_LoadingPicture.Alpha = 1;
        // The training explains each control itself, at the place of these hints.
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
