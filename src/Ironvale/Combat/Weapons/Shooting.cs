using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// The main gun of everything that shoots. The peer that has authority pulls the trigger; the server makes the projectiles.
/// </summary>
public sealed partial class Shooting : KvoNetworkBehaviour
{
    /// <summary>Asked before each shot: it must call back once, with false to cancel the shot.</summary>
    [NotAuthored] public Action<Shooting, Action<bool>>? OnFire { get; set; }

    public Weapon weapon { get; set; }

    public float firesPerSecond { get; set; } = 3;

    /// <summary>Metres per second of the weakest shot.</summary>
    public float minLaunchForce { get; set; } = 15;

    /// <summary>Metres per second of a fully charged shot.</summary>
    public float maxLaunchForce { get; set; } = 30;

    /// <summary>Seconds that a full charge takes.</summary>
    public float maxChargeTime { get; set; } = 0.75f;

    /// <summary>Negative for endless ammunition.</summary>
    public short maxCountAmmo { get; set; } = -1;

    /// <summary>How hard a shot pushes the whole vehicle back.</summary>
    public float retreat { get; set; } = 100;

    /// <summary>Seconds to load an empty launcher.</summary>
    public float m_ReloadTime { get; set; } = 2;

    /// <summary>How far a shot throws the gun back, in metres.</summary>
    public float fireRecoilMagnitude { get; set; }

    /// <summary>How many recoils would fit into a second.</summary>
    public float fireRecoilSpeed { get; set; }

    /// <summary>Where the gun is, from 0 to 1, over the time of a recoil.</summary>
    public Curve? fireRecoilCurve { get; set; }

    /// <summary>Added to the force of explosions.</summary>
    public float addOnExplosion { get; set; }

    /// <summary>A share of the launch force, 0.2 being a fifth more.</summary>
    public float addMaxLaunchForce { get; set; }

    /// <summary>A share of the fire rate.</summary>
    public float addFiresPerSecond { get; set; }

    public AudioSource? m_ShootingAudio { get; set; }

    public AudioClip? m_ChargingClip { get; set; }

    public bool playChargingClip { get; set; } = true;

    /// <summary>The part that turns to aim.</summary>
    public SceneObject? turret { get; set; }

    /// <summary>The muzzle, looking where it shoots; none for launchers that fire their mounted missiles.</summary>
    public SceneObject? fireTransform { get; set; }

    /// <summary>Where missiles sit on the model, if they are seen before they fly.</summary>
    public SceneObject[] shellPosicion { get; set; } = [];

    /// <summary>The part that a shot throws back.</summary>
    public SceneObject? recoilItem { get; set; }

    /// <summary>Who gets the credit for what it destroys; by default its own vehicle.</summary>
    [NotAuthored] public SceneObject? computerKills { get; set; }

    /// <summary>Metres per second that the shot would have now.</summary>
    [NotAuthored] public float currentLaunchForce { get; set; }

    public bool canFire { get; private set; }

    /// <summary>No shot is being charged.</summary>
    public bool fired { get; private set; } = true;

    /// <summary>What is left of limited ammunition.</summary>
    [NotAuthored] public short Networkm_CurrentCountAmmo { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Damage per second, to compare weapons by.</summary>
    public float FactorPower => throw new NotImplementedException();

    /// <summary>Seconds until it can fire again.</summary>
    public float TimeRemainToCanFire() => throw new NotImplementedException();

    public void UpdateCanFire() => throw new NotImplementedException();

    /// <summary>Begins to charge a shot.</summary>
    public void PrepareHoldFire() => throw new NotImplementedException();

    /// <summary>Charges for one more frame. A full charge goes off by itself.</summary>
    public void ChargeToFire() => throw new NotImplementedException();

    public void Fire() => throw new NotImplementedException();

    public void Fire(Vector3 pTarget) => throw new NotImplementedException();

    /// <summary>Fires what is charged, perhaps at a place or at somebody.</summary>
    public void Fire(bool pTargetPos, Vector3 pTarget, uint pTargetNetId = NetObject.Invalid) => throw new NotImplementedException();

    /// <summary>Fires without charging.</summary>
    public void ImediateFire() => throw new NotImplementedException();

    /// <summary>The muzzle, or else the missile that flies next.</summary>
    public SceneObject? GetFireTransform() => throw new NotImplementedException();

    /// <summary>Whether its best shot, once aimed, would carry as far as that.</summary>
    public bool TargetInRange(Vector3 pTarget) => TargetInRange(pTarget, out _);

    public bool TargetInRange(Vector3 pTarget, out float maxDistance) => throw new NotImplementedException();

    /// <summary>Mounts the missiles that are seen on the model.</summary>
    public void SpawLocalPoolShell() => throw new NotImplementedException();

    public void DespawLocalPoolShell() => throw new NotImplementedException();

    /// <summary>Loads it fully.</summary>
    public void ResetPositionShell() => throw new NotImplementedException();

    /// <summary>Shows the mounted missiles.</summary>
    public void Enable() => throw new NotImplementedException();

    /// <summary>Hides the mounted missiles.</summary>
    public void Disable() => throw new NotImplementedException();

    /// <summary>Ready for a new life.</summary>
    public void SetDefaults() => throw new NotImplementedException();

    /// <summary>On the owner's client: tells the server what its player has bought for the gun.</summary>
    public void SendAddOnToServer() => throw new NotImplementedException();
}
