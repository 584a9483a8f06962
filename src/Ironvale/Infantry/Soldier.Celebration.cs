/*
 * Plays a cheer, or a cheer with a dance, in a routine that only the server starts. InCelebrate is
 * set while the dance lasts; the routine's end or a fall clears it through CancelCelebration.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Infantry;

/// <summary>Lets the soldier celebrate when it has destroyed a tank.</summary>
public sealed partial class Soldier
{
    /// <summary>
    /// Lowest level that brings the dance: 0 and 1 give only the sound, 2 and above the dance too.
    /// </summary>
    private const byte k_WholeHeartedly = 2;

    public bool InCelebrate { get; private set; }

    public void HandleKiller()
    {
        if (Object.ActiveInTree && !health.IsDeath() && !m_inRagdoll)
            Celebrate(k_WholeHeartedly);
    }

    public void Celebrate(byte pLevel)
    {
        if (NetServer.IsActive)
            StartRoutine(Rejoice(pLevel));
    }

    public void CancelCelebration()
    {
        // Each fall with a mind calls this, so without the check a soldier who wasn't dancing
        // would have its behaviour tree's stop value overwritten.
        if (!InCelebrate)
            return;
        InCelebrate = false;
        m_BehaviorTree.Offer(GameConsts.c_Behavior_Stoped, false);
        m_Anime.SetAnime_Animation(GameConstsAnime.c_AnimeType_NotIdle);
    }

    private IEnumerator<Wait?> Rejoice(byte pLevel)
    {
        if (inAttachedWeapon || pLevel < k_WholeHeartedly)
        {
            PlaySoundCelebrate();
            yield break;
        }
        InCelebrate = true;
        autoFire.CancelAutoFire();
        m_Anime.SetAnime_Animation(GameConstsAnime.c_AnimeType_Idle_SexyDance);
        m_Anime.SetAnime_Crouch(false);
        m_NavMeshAgent.IsStopped = true;
        m_BehaviorTree.Offer(GameConsts.c_Behavior_GoPoint, Vector3.Zero);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_Stoped, true);
        yield return k_WaitTenth;
        // Cancelling clears the flag but leaves this routine running, so a soldier knocked over
        // during the first wait stays silent.
        if (InCelebrate)
            PlaySoundCelebrate();
        yield return k_WaitTwo;
        CancelCelebration();
    }
}
