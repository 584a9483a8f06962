using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Infantry;

/// <summary>What happens to the soldier when it is hit: it falls, and gets up again or dies.</summary>
public sealed partial class Soldier
{
    /// <summary>The soldier falls when a vehicle rams it with more damage than this.</summary>
    private const float K_DamageToRagdoll = 5;

    /// <summary>The share of the ramming vehicle's momentum that acts on each part of the soldier's body.</summary>
    private const float k_ShareOfMomentum = 0.001f;

    /// <summary>Seconds after which a dead soldier is removed.</summary>
    private const float k_TimeToDespawn = 5;

    private readonly Forecast m_Fall;

    /// <summary>Whether the soldier has fallen and doesn't stand yet.</summary>
    public bool inRagdoll => m_inRagdoll;

    private static float DrawTimeDown() => RandomSource.Shared.Between(3, 8);

    /// <summary>On the client whose vehicle hits the soldier: lets it fall before the server says so.</summary>
    private void OnPreTakenImpactDamage(Vector3 pMomentum, float pDamage, SceneObject pByEnemy)
    {
        if (m_inRagdoll || !m_SoldierInit || (pDamage <= K_DamageToRagdoll && !health.IsDeath()))
            return;
        ragdollManager.AddForce(pMomentum * k_ShareOfMomentum, pResetRagdoll: false, DrawTimeDown());
        m_Fall.Make(() =>
        {
            if (ragdollManager.state == RagdollManager.RagdollState.animated)
                return;
            ragdollManager.CancelRagdool();
            SetEndRagdoll();
        });
    }

    private void OnTakenImpactDamage(Vector3 pMomentum, float pDamage, SceneObject pByEnemy)
    {
        var isDead = health.IsDeath();
        if (pDamage <= K_DamageToRagdoll && !isDead)
            return;
        ragdollManager.AddForce(pMomentum * k_ShareOfMomentum, pResetRagdoll: !isDead, DrawTimeDown());
        if (isDead && pByEnemy.Root.Get<PlayerIdentity>() is { IsLocalPlayer: true } player)
            PlayerDataManager.Instance?.ReportDeed(player.m_UserID, Deed.RunOverSoldier);
    }

    private void OnRagdollStart()
    {
        SetStartRagdoll();
        if (!HasAuthority)
            return;
        NotifyOthersSoldiers();
        // A soldier that was knocked over doesn't return to the position that it held.
        if (m_BehaviorTree.Declares(GameConsts.c_Behavior_State)
            && m_BehaviorTree.Get<int>(GameConsts.c_Behavior_State) == (int)SoldierState.Hold)
            m_BehaviorTree.Set(GameConsts.c_Behavior_State, (int)SoldierState.Patrol);
        m_BehaviorTree.Pause();
        m_NavMeshAgent.Enabled = false;
        autoFire.CancelAutoFire();
    }

    private void OnRagdollEnd()
    {
        SetEndRagdoll();
        if (health.IsDeath())
            return;
        if (HasAuthority)
        {
            m_NavMeshAgent.Enabled = true;
            if (m_NavMeshAgent.IsOnMesh)
                FollowTree();
            else
                StartRoutine(JumpDown());
        }
        if (m_AudioSourceVoice is null)
            return;
        var index = (byte)RandomSource.Shared.Whole(0, 2);
        if (!NetClient.IsActive)
            PlaySoundStandUp(index);
        CallRpcPlaySoundStandUp(index);
    }

    internal void FollowTree()
    {
        if (!m_PauseBehaviorForGoPosition)
            m_BehaviorTree.Resume();
    }

    private void SetStartRagdoll()
    {
        m_inRagdoll.Value = true;
        if (!HasMind)
            return;
        CancelAttachedWeapon();
        CancelCelebration();
        m_Weaponry.CancelShot();
        m_Weaponry.SetMecanimWeaponType(Weapon.none);
        m_Anime.SetAnime_Body_Vertial(0);
        m_Anime.SetAnime_Animation(GameConstsAnime.c_AnimeType_NotIdle);
        m_Anime.SetAnime_attack(0);
        m_Anime.SetAnime_Speed(0);
        SetNetworkTransformChild(true);
    }

    private void SetEndRagdoll()
    {
        m_inRagdoll.Value = false;
        SetNetworkTransformChild(false);
        if (!HasMind)
            return;
        m_Weaponry.SetMecanimWeaponType(m_Weaponry.Current);
        // A soldier who fell while loading a rocket has an empty launcher, so the rocket is loaded now.
        if (autoFire.shooting is { maxCountAmmo: > 0, Networkm_CurrentCountAmmo: 0 } empty)
            empty.ResetPositionShell();
    }

    /// <summary>Takes over the server's decision whether the soldier has fallen.</summary>
    private void HearOfRagdoll(bool pFallen)
    {
        m_Fall.Hear();
        SetInRagdollValue(pFallen);
    }

    private void SetInRagdollValue(bool pFallen)
    {
        m_inRagdoll.Value = pFallen;
        if (!m_SoldierInit || NetServer.IsActive)
            return;
        if (pFallen)
            ShowFall();
        else
            ShowRise();
    }

    /// <summary>On a client: from now on the bones follow those on the server.</summary>
    private void ShowFall()
    {
        if (ragdollManager.state == RagdollManager.RagdollState.ragdolled)
            ragdollManager.CancelRagdool();
        SetStartRagdoll();
        SetNetworkTransformChild(true);
        m_Animator.Alive()?.Enabled = false;
    }

    private void ShowRise()
    {
        if (m_Animator.Alive() is { Enabled: false } body)
        {
            ragdollManager.StraightenBones();
            body.Enabled = true;
        }
        SetEndRagdoll();
    }

    private void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        if (!HasAuthority)
            return;
        CancelAttachedWeapon();
        m_BehaviorTree.Stop();
        m_BehaviorTree.Enabled = false;
        if (m_NavMeshAgent.IsOnMesh)
            m_NavMeshAgent.IsStopped = true;
        autoFire.CancelAutoFire();
        // A soldier can also die standing, such as by fire; then it falls now.
        if (ragdollManager.state != RagdollManager.RagdollState.ragdolled)
            ragdollManager.RagdollCharacter(pResetRagdoll: false, 0);
        StartRoutine(Despawn());
    }

    private IEnumerator<Wait?> Despawn()
    {
        yield return Wait.Seconds(k_TimeToDespawn);
        // Deactivating the soldier ends this routine, but not the present call, so the next line still runs.
        ActivateSoldier(false);
        Util.RemoveNetworkInstance(Object, pDestroy: false);
    }
}
