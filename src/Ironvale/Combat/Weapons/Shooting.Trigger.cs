using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Services;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Decides when the gun may fire. Some guns charge their shots, which get stronger while the trigger is held.
/// </summary>
public sealed partial class Shooting
{
    /// <summary>
    /// If the player pulls and releases the trigger before the gun is ready, but at most this many seconds too early, the shot is
    /// still fired.
    /// </summary>
    private const float k_Patience = 0.3f;

    private double m_LastFire = double.NegativeInfinity;

    // Whether OnFire was called and hasn't answered yet.
    private bool m_HandleFire;

    // Whether an empty launcher is being loaded.
    private bool m_InReloadTime;

    // Whether a shot was fired since the trigger was pulled, and whether one is still to be fired when the gun is ready.
    private bool m_HasShotInThisPull;
    private bool m_OwesShot;

    /// <summary>Called before each shot. It has to call its second argument once, with false to cancel the shot.</summary>
    public Action<Shooting, Action<bool>>? OnFire { get; set; }

    /// <summary>
    /// Raised on the computer that fires the gun, with the shot, the place that it is to hit, and the unit for which it is meant;
    /// null for none.
    /// </summary>
    public event Action<GunLaying.Shot, Vector3?, SceneObject?>? Aimed;

    /// <summary>Raised on the server and on each client when a shot of the gun bursts, before it deals damage.</summary>
    public event Action<Explosion>? Burst;

    public float firesPerSecond { get; set; } = 3;

    /// <summary>The speed of the weakest shot in metres per second.</summary>
    public float minLaunchForce { get; set; } = 15;

    /// <summary>The speed of a fully charged shot in metres per second, without upgrades.</summary>
    public float maxLaunchForce { get; set; } = 30;

    /// <summary>Seconds that a full charge takes.</summary>
    public float maxChargeTime { get; set; } = 0.75f;

    /// <summary>
    /// How strongly a shot pushes the whole vehicle back. The impulse in kg·m/s is four times this number, multiplied by the
    /// speed of the shot.
    /// </summary>
    public float retreat { get; set; } = 100;

    public AudioClip? m_ChargingClip { get; set; }

    public bool playChargingClip { get; set; } = true;

    /// <summary>A bar that shows the charge; null for none.</summary>
    public Slider? m_AimSlider { get; set; }

    /// <summary>The speed in metres per second that a shot would have now.</summary>
    public float currentLaunchForce { get; set; }

    public bool canFire { get; private set; }

    /// <summary>Whether no shot is being charged.</summary>
    public bool fired { get; private set; } = true;

    /// <summary>Whether shots get stronger while the trigger is held.</summary>
    public bool charges => maxLaunchForce > minLaunchForce;

    /// <summary>The speed of a fully charged shot in metres per second, with upgrades.</summary>
    public float FullForce => maxLaunchForce * (1 + addMaxLaunchForce);

    /// <summary>
    /// How far the next shot is charged, from 0 at the lowest force to 1 at the full force; 0 for guns whose shots always have
    /// the same force.
    /// </summary>
    public float ChargeShare => FullForce > minLaunchForce
        ? Math.Clamp((currentLaunchForce - minLaunchForce) / (FullForce - minLaunchForce), 0, 1)
        : 0;

    private float FireRate => firesPerSecond * (1 + addFiresPerSecond);

    /// <summary>
    /// Returns the seconds until the rate of fire allows the next shot. Loading an empty launcher can take longer.
    /// </summary>
    public float TimeRemainToCanFire() => MathF.Max(0, (float)(1 / FireRate - (Clock.GameTime - m_LastFire)));

    public void UpdateCanFire()
    {
        if (!m_HandleFire && !canFire && !m_InReloadTime)
            canFire = Clock.HasPassed(m_LastFire, 1 / FireRate);
        if (IsEmptyLauncher || (maxCountAmmo >= 0 && m_CurrentCountAmmo <= 0))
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

    /// <summary>Charges the shot for one more frame. A fully charged shot is fired.</summary>
    public void ChargeToFire()
    {
        if (!fired && Charge())
            Fire();
    }

    /// <summary>Charges for one more frame. Returns true when the charge is full.</summary>
    public bool Charge()
    {
        currentLaunchForce += (FullForce - minLaunchForce) / maxChargeTime * Clock.FrameTime;
        if (currentLaunchForce < FullForce)
            return false;
        currentLaunchForce = FullForce;
        return true;
    }

    internal void TellBurst(Explosion shot) => Burst?.Invoke(shot);

    /// <summary>Called when the trigger is pulled.</summary>
    public void PullTrigger()
    {
        m_HasShotInThisPull = false;
        m_OwesShot = false;
    }

    /// <summary>
    /// Called in each frame in which the trigger is held. A gun that charges does so until it is full and then fires. Any other
    /// gun fires as fast as it can.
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

    /// <summary>
    /// Fires the charged shot. If the trigger was released slightly too early, the shot is fired as soon as the gun is ready.
    /// </summary>
    public void ReleaseTrigger()
    {
        m_OwesShot = fired && !m_HasShotInThisPull && TimeRemainToCanFire() < k_Patience;
        Fire();
    }

    /// <summary>Fires without charging, if the gun is ready.</summary>
    public void ImediateFire()
    {
        PrepareHoldFire();
        Fire();
    }

    public void Fire() => Fire(false, default);

    public void Fire(Vector3 pTarget) => Fire(true, pTarget);

    /// <summary>
    /// Fires the charged shot at a place or unit. Without a place, the gun aims at the enemy in line with its barrel, if there is
    /// any.
    /// </summary>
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
        var target = NetObject.Find(pTargetNetId)?.Object;
        if (laying.ReachesHigh && place is { } middle && target is not null)
            place = lineOfFire.OverObstacle(target, middle);
        var shot = laying.Lay(muzzle, currentLaunchForce, place);
        shot = shot with { Start = EndOfBarrel(laying.BeginOfBarrel(muzzle), shot.Start) };
        var forward = shot.Forward;
        Aimed?.Invoke(shot, place, target);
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
    /// Returns the time from which the wait for the next shot is counted: when the gun became ready, if that was since the last
    /// frame, otherwise now. If it were always now, fast guns would fire more slowly at low frame rates.
    /// </summary>
    private double FindBeginOfInterval()
    {
        const double hair = 1e-5;
        var ready = m_LastFire + 1 / FireRate;
        var late = Clock.GameTime - ready;
        return late >= 0 && late <= Clock.FrameTime + hair ? ready : Clock.GameTime;
    }
}
