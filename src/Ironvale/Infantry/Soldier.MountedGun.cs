using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;

namespace Ironvale.Infantry;

/// <summary>
/// Lets the soldier man a gun that stands on the battlefield. The soldier walks there and takes its place; its own weapon is
/// removed until it leaves the gun.
/// </summary>
public sealed partial class Soldier
{
    /// <summary>Metres and degrees per second at which the soldier takes its place at the gun.</summary>
    private const float k_StepSpeed = 5;
    private const float k_TurnToGunSpeed = 180;

    /// <summary>How fast the head bends down to the sight: change of the animator's values per second.</summary>
    private const float k_NodSpeed = 4;

    // The animator's values when the head is at the sight.
    private const float k_SightHorizontal = -0.9f;
    private const float k_SightVertical = -0.4f;

    private IAttachedWeapon? m_AttachedWeapon;
    private bool m_UsingAttachedWeapon;

    /// <summary>The gun that the soldier mans or walks to.</summary>
    public IAttachedWeapon? attachedWeapon => m_AttachedWeapon;

    /// <summary>Whether the soldier mans a gun or walks to one.</summary>
    public bool inAttachedWeapon { get; private set; }

    /// <summary>Whether the soldier mans a gun.</summary>
    public bool usingAttachedWeapon => m_UsingAttachedWeapon;

    /// <summary>
    /// On the server: sends the soldier to a gun. Returns false if the soldier is dead, or if the gun is in use or inactive.
    /// </summary>
    public bool GoToAttachedWeapon(IAttachedWeapon pWeapon)
    {
        if (health.IsDeath() || !pWeapon.Object.ActiveInTree || pWeapon.InUse)
            return false;
        inAttachedWeapon = true;
        m_AttachedWeapon = pWeapon;
        Go(pWeapon.firePosition.Position, pUsingTree: true, () =>
        {
            if (Object.ActiveInTree && inAttachedWeapon)
                StartRoutine(Man(pWeapon));
        });
        m_BehaviorTree.Offer(GameConsts.c_Behavior_Stoped, true);
        StartRoutine(WatchGun(pWeapon));
        return true;
    }

    /// <summary>Makes the soldier leave its gun, or give up the walk to one.</summary>
    public void CancelAttachedWeapon()
    {
        if (!inAttachedWeapon)
            return;
        var gun = m_AttachedWeapon;
        var wasManning = m_UsingAttachedWeapon;
        inAttachedWeapon = false;
        m_UsingAttachedWeapon = false;
        m_AttachedWeapon = null;
        if (wasManning)
            LetGo(gun);
        m_PauseBehaviorForGoPosition = false;
        onArriver = null;
        m_BehaviorTree.Offer(GameConsts.c_Behavior_GoPoint, Vector3.Zero);
        m_BehaviorTree.Offer(GameConsts.c_Behavior_Stoped, false);
    }

    private void LetGo(IAttachedWeapon? pGun)
    {
        autoFire.CancelAutoFire();
        m_Weaponry.BindGun(null);
        if (pGun?.AttachedSoldier == this)
            pGun.DeattacheSoldier();
        m_Anime.SetAnime_WeaponType(GameConstsAnime.c_WeaponTypeNoWeapon);
        m_Anime.SetAnime_Crouch(false);
        m_Anime.SetAnime_Head_Horizontal(0);
        m_Anime.SetAnime_Head_Vertical(0);
        // The place at the gun may lie off the navigation mesh, so the navigation agent is told where the soldier is now.
        if (m_NavMeshAgent.IsRunning)
            m_NavMeshAgent.Teleport(Position);
        if (!Object.ActiveInTree || health.IsDeath())
            return;
        ExecuteAfterTime(0.5f, () =>
        {
            if (m_UsingAttachedWeapon || health.IsDeath())
                return;
            m_Weaponry.TakeBack();
        });
    }

    /// <summary>
    /// Makes the soldier give up the walk when another soldier mans the gun first, or when the gun is deactivated.
    /// </summary>
    private IEnumerator<Wait?> WatchGun(IAttachedWeapon pGun)
    {
        while (inAttachedWeapon && m_AttachedWeapon == pGun && !pGun.InUse && pGun.Object.ActiveInTree)
            yield return null;
        if (inAttachedWeapon && m_AttachedWeapon == pGun && pGun.AttachedSoldier != this)
            CancelAttachedWeapon();
    }

    private IEnumerator<Wait?> Man(IAttachedWeapon pGun)
    {
        pGun.AttacheSoldier(this);
        m_UsingAttachedWeapon = true;
        autoFire.CancelAutoFire();
        m_Weaponry.BindGun(null);
        m_Weaponry.PutAway();
        yield return null;

        var place = pGun.firePosition;
        while (IsAt(pGun))
        {
            Position = Vectors.MoveTowards(Position, place.Position, k_StepSpeed * Clock.FrameTime);
            Rotation = Rotations.RotateTowards(Rotation, place.Rotation, k_TurnToGunSpeed * Clock.FrameTime);
            if (Rotations.Angle(Rotation, place.Rotation) <= 1)
                break;
            yield return null;
        }
        if (!IsAt(pGun))
            yield break;
        m_Anime.SetAnime_Crouch(true);
        yield return k_WaitThird;
        if (!IsAt(pGun))
            yield break;
        m_Anime.SetAnime_WeaponType(GameConstsAnime.c_WeaponTypeSubMachineGun);
        yield return k_WaitThird;
        while (IsAt(pGun) && !HasBentDown())
            yield return null;
        if (IsAt(pGun))
            m_Weaponry.BindGun(pGun.GetShooting());
    }

    private bool IsAt(IAttachedWeapon pGun) => inAttachedWeapon && m_AttachedWeapon == pGun;

    private bool HasBentDown()
    {
        var step = k_NodSpeed * Clock.FrameTime;
        m_Anime.SetAnime_Head_Horizontal(Numbers.MoveTowards(m_Anime.Head.X, k_SightHorizontal, step));
        m_Anime.SetAnime_Head_Vertical(Numbers.MoveTowards(m_Anime.Head.Y, k_SightVertical, step));
        return m_Anime.Head == new Vector2(k_SightHorizontal, k_SightVertical);
    }
}
