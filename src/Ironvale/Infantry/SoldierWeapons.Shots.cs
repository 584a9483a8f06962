using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>
/// Delays each shot until the soldier's animation is ready for it. The gun asks before each shot and gets exactly one answer,
/// even if the soldier falls or dies meanwhile.
/// </summary>
internal sealed partial class SoldierWeapons
{
    /// <summary>Seconds after which a throw is given up if its animation hasn't reached the moment of release.</summary>
    private const float k_LongestThrow = 3;

    private Action<bool>? m_Answer;
    private Routine? m_Shot;
    private Routine? m_RestorePistol;
    private byte m_OriginalAnimeFirePistol;
    private bool m_OnFireInAnimation;
    private bool m_StandsStill;

    /// <summary>Called when the animation of a throw reaches the moment of release.</summary>
    public void OnFireInAnimation() => m_OnFireInAnimation = true;

    /// <summary>Cancels a shot that hasn't left yet.</summary>
    public void CancelShot()
    {
        m_Shot?.Stop();
        m_Shot = null;
        Answer(false);
        if (anime.IsShooting)
            anime.SetAnime_Shoot(false);
        if (anime.IsReloading)
            anime.SetAnime_Reload(false);
        if (!m_StandsStill)
            return;
        anime.SetAnime_Crouch(false);
        GoOn();
    }

    /// <summary>Forgets the posture to which the soldier would return after a shot with the pistol.</summary>
    public void ForgetPistol() => m_RestorePistol = null;

    private void OnFire(Shooting pGun, Action<bool> pAnswer)
    {
        if (!soldier.CanAct)
        {
            pAnswer(false);
            return;
        }
        CancelShot();
        m_Answer = pAnswer;
        m_Shot = soldier.StartRoutine(pGun.weapon switch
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

    private IEnumerator<Wait?> FireRifle()
    {
        anime.SetAnime_Shoot(true);
        yield return null;
        Answer(true);
        yield return Wait.Seconds(0.9f * anime.StateOn(GameConstsAnime.c_LayerWeapons).Length);
        anime.SetAnime_Shoot(false);
    }

    /// <summary>The soldier raises the pistol for the shot and lowers it two seconds later.</summary>
    private IEnumerator<Wait?> FirePistol()
    {
        if (m_RestorePistol is { IsRunning: true })
            m_RestorePistol.Stop();
        else
            m_OriginalAnimeFirePistol = anime.Hold;
        anime.SetAnime_WeaponType(GameConstsAnime.c_WeaponTypePistol);
        anime.SetAnime_Shoot(true);
        yield return Soldier.k_WaitThird;
        Answer(true);
        yield return null;
        anime.SetAnime_Shoot(false);
        m_RestorePistol = soldier.StartRoutine(
            CoroutineUtil.CoExecuteAction(Soldier.k_WaitTwo, () => anime.SetAnime_WeaponType(m_OriginalAnimeFirePistol)));
    }

    /// <summary>The soldier kneels for the shot, and stays down until the next rocket is loaded.</summary>
    private IEnumerator<Wait?> Launch(Shooting pGun)
    {
        StandStill();
        anime.SetAnime_Crouch(true);
        yield return Soldier.k_WaitHalf;
        Answer(true);
        anime.SetAnime_Reload(true);
        yield return Soldier.k_WaitOne;
        if (pGun.IsAlive())
            pGun.ResetPositionShell();
        anime.SetAnime_Crouch(false);
        yield return Soldier.k_WaitTenth;
        anime.SetAnime_Reload(false);
        yield return null;
        GoOn();
    }

    private IEnumerator<Wait?> Throw()
    {
        StandStill();
        m_OnFireInAnimation = false;
        anime.SetAnime_Shoot(true);
        yield return null;
        var since = Clock.GameTime;
        var hasBegun = false;
        while (!m_OnFireInAnimation && !Clock.HasPassed(since, k_LongestThrow))
        {
            var state = anime.StateOn(GameConstsAnime.c_LayierMoviment);
            var isThrowing = state.Name == GameConstsAnime.c_IsNameAnimeGrenadeThrow;
            if (hasBegun && (!isThrowing || state.Played > 0.99f))
                break;
            hasBegun |= isThrowing;
            yield return null;
        }
        Answer(m_OnFireInAnimation);
        anime.SetAnime_Shoot(false);
        yield return null;
        GoOn();
    }

    private void StandStill()
    {
        m_StandsStill = true;
        soldier.m_NavMeshAgent.IsStopped = true;
        soldier.behaviorTree.Pause();
    }

    private void GoOn()
    {
        m_StandsStill = false;
        if (soldier.ragdollManager.state != RagdollManager.RagdollState.animated)
            return;
        soldier.m_NavMeshAgent.IsStopped = false;
        soldier.FollowTree();
    }
}
