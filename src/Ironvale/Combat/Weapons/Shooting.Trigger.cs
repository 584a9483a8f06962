using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Services;

namespace Ironvale.Combat.Weapons;

/// <summary>From the finger on the trigger to the shot: when it may fire, and how hard.</summary>
public sealed partial class Shooting
{
    /// <summary>A pull that ends so many seconds before the gun is ready still gets its shot.</summary>
    private const float k_Patience = 0.3f;

    private double m_LastFire = double.NegativeInfinity;

    // OnFire was asked and hasn't answered yet.
    private bool m_HandleFire;

    // An empty launcher is being loaded.
    private bool m_InReloadTime;

    // Whether the trigger has been answered since it was pulled, and whether a shot is still to come when the gun is ready.
    private bool m_HasShotInThisPull;
    private bool m_OwesShot;

    /// <summary>Asked before each shot: it must call back once, with false to cancel the shot.</summary>
    [NotAuthored] public Action<Shooting, Action<bool>>? OnFire { get; set; }

    public float firesPerSecond { get; set; } = 3;

    /// <summary>Metres per second of the weakest shot.</summary>
    public float minLaunchForce { get; set; } = 15;

    /// <summary>Metres per second of a fully charged shot.</summary>
    public float maxLaunchForce { get; set; } = 30;

    /// <summary>Seconds that a full charge takes.</summary>
    public float maxChargeTime { get; set; } = 0.75f;

    /// <summary>How hard a shot pushes the whole vehicle back.</summary>
    public float retreat { get; set; } = 100;

    public AudioClip? m_ChargingClip { get; set; }

    public bool playChargingClip { get; set; } = true;

    /// <summary>Shows the charge.</summary>
    public Slider? m_AimSlider { get; set; }

    /// <summary>Metres per second that the shot would have now.</summary>
    [NotAuthored] public float currentLaunchForce { get; set; }

    public bool canFire { get; private set; }

    /// <summary>No shot is being charged.</summary>
    public bool fired { get; private set; } = true;

    /// <summary>Whether shots get stronger the longer the trigger is held.</summary>
    public bool charges => maxLaunchForce > minLaunchForce;

    /// <summary>Metres per second of a full charge, with what its player has bought.</summary>
    public float FullForce => maxLaunchForce * (1 + addMaxLaunchForce);

    private float FireRate => firesPerSecond * (1 + addFiresPerSecond);

    /// <summary>Seconds until it can fire again.</summary>
    public float TimeRemainToCanFire() => MathF.Max(0, (float)(1 / FireRate - (Clock.GameTime - m_LastFire)));

    public void UpdateCanFire()
    {
        if (!m_HandleFire && !canFire && !m_InReloadTime)
            canFire = Clock.HasPassed(m_LastFire, 1 / FireRate);
        if (canFire && maxCountAmmo >= 0 && m_CurrentCountAmmo <= 0)
            canFire = false;
    }

    /// <summary>Begins to charge a shot.</summary>
    public void PrepareHoldFire()
    {
        if (!canFire)
            return;
        fired = false;
        currentLaunchForce = charges ? minLaunchForce : FullForce;
        if (!charges || !playChargingClip || m_ChargingClip is null || m_ShootingAudio is null)
            return;
        m_ShootingAudio.Clip = m_ChargingClip;
        m_ShootingAudio.Play();
    }

    /// <summary>Charges for one more frame. A full charge goes off by itself.</summary>
    public void ChargeToFire()
    {
        if (!fired && Charge())
            Fire();
    }

    /// <summary>Charges for one more frame. True when there is nothing left to gain.</summary>
    public bool Charge()
    {
        currentLaunchForce += (FullForce - minLaunchForce) / maxChargeTime * Clock.FrameTime;
        if (currentLaunchForce < FullForce)
            return false;
        currentLaunchForce = FullForce;
        return true;
    }

    /// <summary>A finger comes down on the trigger.</summary>
    public void PullTrigger()
    {
        m_HasShotInThisPull = false;
        m_OwesShot = false;
    }

    /// <summary>
    /// For each frame in which it stays there: as soon as the gun is ready, one that charges does so until the shot goes off, and
    /// any other one fires as fast as it can.
    /// </summary>
    public void HoldTrigger()
    {
        UpdateCanFire();
        if (fired)
            PrepareHoldFire();
        if (charges)
            ChargeToFire();
        else
            Fire();
    }

    /// <summary>Fires what is charged. Whoever was only a little too early gets his shot when the gun is ready.</summary>
    public void ReleaseTrigger()
    {
        m_OwesShot = fired && !m_HasShotInThisPull && TimeRemainToCanFire() < k_Patience;
        Fire();
    }

    /// <summary>Fires without charging.</summary>
    public void ImediateFire()
    {
        PrepareHoldFire();
        Fire();
    }

    public void Fire() => Fire(false, default);

    public void Fire(Vector3 pTarget) => Fire(true, pTarget);

    /// <summary>Fires what is charged, perhaps at a place or at somebody.</summary>
    public void Fire(bool pTargetPos, Vector3 pTarget, uint pTargetNetId = NetObject.Invalid)
    {
        if (!canFire || fired)
            return;
        if (maxCountAmmo >= 0)
            Networkm_CurrentCountAmmo--;
        canFire = false;
        m_HandleFire = true;
        if (OnFire is { } ask)
            ask(this, goes => HandleFire(goes, pTargetPos, pTarget, pTargetNetId));
        else
            HandleFire(true, pTargetPos, pTarget, pTargetNetId);
    }

    private void HandleFire(bool pFire, bool pTargetPos, Vector3 pTarget, uint pTargetNetId)
    {
        m_HandleFire = false;
        if (!pFire || !Object.ActiveInTree)
        {
            canFire = true;
            return;
        }
        fired = true;
        if (GetFireTransform() is not { } muzzle)
        {
            AnalyticsManager.AnalyticsLog("HandleFire", "fireTransform Null");
            return;
        }
        m_LastFire = FindBeginOfInterval();
        m_HasShotInThisPull = true;
        Vector3? place = pTargetPos ? pTarget : null;
        if (place is null && laying.FindTarget(out var met) is { } enemy)
        {
            place = met;
            pTargetNetId = enemy.Get<NetObject>()?.NetId ?? pTargetNetId;
        }
        var shot = laying.Lay(muzzle, currentLaunchForce, place);
        var forward = shot.Forward;
        ShowOwnShot(forward);
        if (NetClient.IsActive)
            CallCmdCreateBullets(NetworkUtil.Compress(shot.Force), forward, shot.Start, pTargetPos, pTarget, pTargetNetId);
        else
            CreateBullets(shot.Force, forward, shot.Start, pTargetPos, pTarget, pTargetNetId);
        if (retreat > 0)
            m_Rigidbody?.Push(forward * (retreat * -4 * currentLaunchForce));
        currentLaunchForce = minLaunchForce;
        if (NetServer.IsActive)
            CheckRestoreAmmo();
    }

    /// <summary>
    /// Guns get ready between two frames and fire in the later one. That wait is part of the next interval, or fast guns would
    /// fire more slowly the longer frames last.
    /// </summary>
    private double FindBeginOfInterval()
    {
        const double hair = 1e-5;
        var ready = m_LastFire + 1 / FireRate;
        var late = Clock.GameTime - ready;
        return late >= 0 && late <= Clock.FrameTime + hair ? ready : Clock.GameTime;
    }
}
