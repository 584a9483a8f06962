using Ironvale.Combat.Weapons;
using Ironvale.Engine.Animation;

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

    private Action<bool>? m_Answer;
    private Routine? m_Shot;
    private Routine? m_RestorePistol;
    private byte m_OriginalAnimeFirePistol;
    private bool m_OnFireInAnimation;
    private bool m_StandsStill;

    private void OnFireInAnimation() => m_OnFireInAnimation = true;

    private void OnFire(Shooting pGun, Action<bool> pAnswer)
    {
        if (m_inRagdoll || !m_Active || !Object.ActiveInTree)
        {
            pAnswer(false);
            return;
        }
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
        if (m_Anime_c_Shoot)
            SetAnime_Shoot(false);
        if (m_Anime_c_Reload)
            SetAnime_Reload(false);
        if (!m_StandsStill)
            return;
        SetAnime_Crouch(false);
        GoOn();
    }

    private PlayingState StateOn(int pLayer) => m_Animator.Alive()?.StateOn(pLayer) ?? default;

    private IEnumerator<Wait?> FireRifle()
    {
        SetAnime_Shoot(true);
        yield return null;
        Answer(true);
        yield return Wait.Seconds(0.9f * StateOn(GameConstsAnime.c_LayerWeapons).Length);
        SetAnime_Shoot(false);
    }

    /// <summary>The soldier raises the pistol for the shot and lowers it two seconds later.</summary>
    private IEnumerator<Wait?> FirePistol()
    {
        if (m_RestorePistol is { IsRunning: true })
            m_RestorePistol.Stop();
        else
            m_OriginalAnimeFirePistol = m_Anime_c_WeaponType;
        SetAnime_WeaponType(GameConstsAnime.c_WeaponTypePistol);
        SetAnime_Shoot(true);
        yield return k_WaitThird;
        Answer(true);
        yield return null;
        SetAnime_Shoot(false);
        m_RestorePistol = StartRoutine(
            CoroutineUtil.CoExecuteAction(k_WaitTwo, () => SetAnime_WeaponType(m_OriginalAnimeFirePistol)));
    }

    /// <summary>The soldier kneels for the shot, and stays down until the next rocket is loaded.</summary>
    private IEnumerator<Wait?> Launch(Shooting pGun)
    {
        StandStill();
        SetAnime_Crouch(true);
        yield return k_WaitHalf;
        Answer(true);
        SetAnime_Reload(true);
        yield return k_WaitOne;
        if (pGun.IsAlive())
            pGun.ResetPositionShell();
        SetAnime_Crouch(false);
        yield return k_WaitTenth;
        SetAnime_Reload(false);
        yield return null;
        GoOn();
    }

    private IEnumerator<Wait?> Throw()
    {
        StandStill();
        m_OnFireInAnimation = false;
        SetAnime_Shoot(true);
        yield return null;
        var since = Clock.GameTime;
        var hasBegun = false;
        while (!m_OnFireInAnimation && !Clock.HasPassed(since, k_LongestThrow))
        {
            var state = StateOn(GameConstsAnime.c_LayierMoviment);
            var isThrowing = state.Name == GameConstsAnime.c_IsNameAnimeGrenadeThrow;
            if (hasBegun && (!isThrowing || state.Played > 0.99f))
                break;
            hasBegun |= isThrowing;
            yield return null;
        }
        Answer(m_OnFireInAnimation);
        SetAnime_Shoot(false);
        yield return null;
        GoOn();
    }

    private void StandStill()
    {
        m_StandsStill = true;
        m_NavMeshAgent.IsStopped = true;
        m_BehaviorTree.Pause();
    }

    private void GoOn()
    {
        m_StandsStill = false;
        if (ragdollManager.state != RagdollManager.RagdollState.animated)
            return;
        m_NavMeshAgent.IsStopped = false;
        FollowTree();
    }
}
