/*
 * Holds back a shot while the soldier's animation catches up, then tells the gun whether to fire.
 * OnFire keeps the gun's callback in m_Answer and starts one routine, chosen by weapon, which
 * calls Answer at the right moment. CancelShot stops that routine, answers false if no answer was
 * given, and resets the animation. Throws and rockets also halt the walk and the tree between
 * StandStill and GoOn, and m_StandsStill records this so that a cancelled shot can release them.
 */
using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>
/// Delays each shot until the soldier's animation is ready for it. The gun asks before each shot and gets exactly one answer,
/// even if the soldier falls or dies meanwhile.
/// </summary>
public sealed partial class Soldier
{
    /// <summary>Seconds after which a throw is given up if its animation hasn't reached the moment of release.</summary>
    private const float k_LongestThrow = 3;

    private static readonly Wait k_WaitTenth = Wait.Seconds(0.1);
    private static readonly Wait k_WaitThird = Wait.Seconds(0.3);
    private static readonly Wait k_WaitHalf = Wait.Seconds(0.5);
    private static readonly Wait k_WaitOne = Wait.Seconds(1);
    private static readonly Wait k_WaitTwo = Wait.Seconds(2);

    /// <summary>
    /// The callback of the shot that still waits for its answer, otherwise null.
    /// </summary>
    private Action<bool>? m_Answer;
    private Routine? m_Shot;
    /// <summary>
    /// Lowers the pistol after a shot. It is separate from m_Shot, so CancelShot doesn't stop it.
    /// </summary>
    private Routine? m_RestorePistol;
    private byte m_OriginalAnimeFirePistol;
    private bool m_OnFireInAnimation;
    private bool m_StandsStill;

    private void OnFireInAnimation() => m_OnFireInAnimation = true;

    private void OnFire(Shooting pGun, Action<bool> pAnswer)
    {
        // Refuses at once, without touching a shot already under way.
        if (m_inRagdoll || !m_Active || !Object.ActiveInTree)
        {
            pAnswer(false);
            return;
        }
        // Gives the previous shot its answer before m_Answer is overwritten.
        CancelShot();
        m_Answer = pAnswer;
        m_Shot = StartRoutine(pGun.weapon switch
        {
            Weapon.Grenade or Weapon.GreeSmokeGranade => Throw(),
            Weapon.RPG => Launch(pGun),
            Weapon.Pistol => FirePistol(),
            _ => FireRifle(),
        });
    }

    /// <summary>
    /// Empties the field before the call, so a second call does nothing and a callback that asks
    /// for a new shot doesn't lose its answer.
    /// </summary>
    private void Answer(bool pFires)
    {
        var answer = m_Answer;
        m_Answer = null;
        answer?.Invoke(pFires);
    }

    /// <summary>Cancels a shot that hasn't left yet.</summary>
    private void CancelShot()
    {
        m_Shot?.Stop();
        m_Shot = null;
        Answer(false);
        if (m_Anime.IsShooting)
            m_Anime.SetAnime_Shoot(false);
        if (m_Anime.IsReloading)
            m_Anime.SetAnime_Reload(false);
        if (!m_StandsStill)
            return;
        m_Anime.SetAnime_Crouch(false);
        GoOn();
    }

    private IEnumerator<Wait?> FireRifle()
    {
        m_Anime.SetAnime_Shoot(true);
        yield return null;
        Answer(true);
        // Waits for 90% of the current weapon animation: 0.45 seconds for a length of 0.5.
        yield return Wait.Seconds(0.9f * m_Anime.StateOn(GameConstsAnime.c_LayerWeapons).Length);
        m_Anime.SetAnime_Shoot(false);
    }

    /// <summary>The soldier raises the pistol for the shot and lowers it two seconds later.</summary>
    private IEnumerator<Wait?> FirePistol()
    {
        // If the pistol is still raised from the last shot, Hold is already the pistol posture.
        // Saving it would keep the arm up for good, so the earlier saved value stays.
        if (m_RestorePistol is { IsRunning: true })
            m_RestorePistol.Stop();
        else
            m_OriginalAnimeFirePistol = m_Anime.Hold;
        m_Anime.SetAnime_WeaponType(GameConstsAnime.c_WeaponTypePistol);
        m_Anime.SetAnime_Shoot(true);
        yield return k_WaitThird;
        Answer(true);
        yield return null;
        m_Anime.SetAnime_Shoot(false);
        m_RestorePistol = StartRoutine(
            CoroutineUtil.CoExecuteAction(k_WaitTwo, () => m_Anime.SetAnime_WeaponType(m_OriginalAnimeFirePistol)));
    }

    /// <summary>The soldier kneels for the shot, and stays down until the next rocket is loaded.</summary>
    private IEnumerator<Wait?> Launch(Shooting pGun)
    {
        StandStill();
        m_Anime.SetAnime_Crouch(true);
        yield return k_WaitHalf;
        Answer(true);
        m_Anime.SetAnime_Reload(true);
        yield return k_WaitOne;
        // The gun may have been destroyed during the wait.
        if (pGun.IsAlive())
            pGun.ResetPositionShell();
        m_Anime.SetAnime_Crouch(false);
        yield return k_WaitTenth;
        m_Anime.SetAnime_Reload(false);
        yield return null;
        GoOn();
    }

    private IEnumerator<Wait?> Throw()
    {
        StandStill();
        m_OnFireInAnimation = false;
        m_Anime.SetAnime_Shoot(true);
        yield return null;
        var since = Clock.GameTime;
        var hasBegun = false;
        // Ends at the animation's release event, after k_LongestThrow, or when the throwing
        // animation is over.
        while (!m_OnFireInAnimation && !Clock.HasPassed(since, k_LongestThrow))
        {
            var state = m_Anime.StateOn(GameConstsAnime.c_LayierMoviment);
            var isThrowing = state.Name == GameConstsAnime.c_IsNameAnimeGrenadeThrow;
            // The throwing state may take some frames to begin, so its absence counts as the end
            // only once it has been seen.
            if (hasBegun && (!isThrowing || state.Played > 0.99f))
                break;
            hasBegun |= isThrowing;
            yield return null;
        }
        // True only if the release event came. A throw that timed out or was cut short is refused.
        Answer(m_OnFireInAnimation);
        m_Anime.SetAnime_Shoot(false);
        yield return null;
        GoOn();
    }

    private void StandStill()
    {
        m_StandsStill = true;
        m_NavMeshAgent.IsStopped = true;
        // Pausing the tree keeps it from giving new orders during the shot.
        m_BehaviorTree.Pause();
    }

    private void GoOn()
    {
        m_StandsStill = false;
        // A soldier that isn't under animation control, as in a fall, gets neither its agent nor
        // its tree restarted here.
        if (ragdollManager.state != RagdollManager.RagdollState.animated)
            return;
        m_NavMeshAgent.IsStopped = false;
        FollowTree();
    }
}
