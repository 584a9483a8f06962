using Ironvale.Combat.Damage;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>Creates the projectiles on the server, and shows the flash at the muzzle.</summary>
public sealed partial class Shooting
{
    /// <summary>
    /// The share of a full charge from which on a projectile leaves smoke. Holding the fire button charges a shot, which makes it
    /// faster.
    /// </summary>
    private const float k_ChargeToTrail = 0.75f;

    /// <summary>
    /// The explosion of a fully charged shot pushes things harder: by this share of the usual force for each point of the
    /// weapon's damage.
    /// </summary>
    private const float k_ChargeToForce = 0.3f;

    private readonly Action<ushort, Vector3, Vector3, bool, Vector3, uint> CallCmdCreateBullets;

    /// <summary>On the server: the game time of the last shot.</summary>
    internal double FiredAt { get; private set; } = double.NegativeInfinity;

    private void CmdCreateBullets(
        ushort pForce, Vector3 pForward, Vector3 pFirePosition, bool pTargetPos, Vector3 pTarget, uint pTargetNetId)
    {
        var force = NetworkUtil.DecompressFloat(pForce);
        if (!float.IsFinite(force) || !IsPossible(ref force, ref pForward, ref pFirePosition))
            return;
        // The owner's client has already counted this shot. The server has to know the ammunition to mount the next missiles.
        if (!HasAuthority && m_CurrentCountAmmo > 0)
            m_CurrentCountAmmo.SetQuietly((short)(m_CurrentCountAmmo - 1));
        // Only single shots are logged, because machine guns would fill the log.
        if (charges && Object.Get<PlayerIdentity>() is { m_LocalID.Value: >= 0 } player)
            Log.Info($"{player.m_PlayerName.Value} fires at {pFirePosition.X:0.0}, {pFirePosition.Z:0.0}");
        CreateBullets(force, pForward, pFirePosition, pTargetPos, pTarget, pTargetNetId, SecondsLate());
    }

    private void CreateBullets(
        float pForce, Vector3 pForward, Vector3 pFirePosition, bool pTargetPos, Vector3 pTarget, uint pTargetNetId,
        float pSecondsLate = 0)
    {
        if (!Only.OnServer())
            return;
        FiredAt = Clock.GameTime;
        if (recoilItem.IsAlive())
            CallRpcFireRecoil(pForward);
        if (m_currentWeaponDefItem.m_PrefabBullet is null)
            SetupShooting();
        var velocity = new GunLaying.Shot(pFirePosition, pForward, pForce, OwnSpeed).Velocity;
        // The shot left the muzzle some time ago, so it starts farther on. Homing projectiles find their way from any place.
        if (m_currentWeaponDefItem.m_PrefabBullet?.Original.Get<KvoNetworkTransform>() is null)
            Advance(ref pFirePosition, ref velocity, pSecondsLate * m_currentWeaponDefItem.m_SpeedFactor);
        var look = Rotations.Look(pForward);
        if (TakeMountedShell() is { } mounted)
        {
            mounted.SetPose(pFirePosition, look);
            Launch(mounted);
        }
        else if (m_currentWeaponDefItem.m_PrefabBullet is { } template && Pool.Find(Util.k_Pool) is { } pool)
        {
            var made = pool.Take(template, pFirePosition, look);
            Launch(made);
            NetServer.Spawn(made);
        }

        void Launch(SceneObject pProjectile)
        {
            var definition = m_currentWeaponDefItem;
            var charge = ChargeOf(pForce);
            Arm(pProjectile.Require<Explosion>(), charge).ActivateWeapon();
            var trail = definition.m_TrailBulletEfect == TrailBulletEfect.aways
                || (definition.m_TrailBulletEfect == TrailBulletEfect.maxPower && charge > k_ChargeToTrail);
            pProjectile.Require<ITrajectory>().Laucher(
                velocity, trail, definition.m_MaxLifeTime, definition.m_SpeedFactor,
                definition.m_RotationInTrajectory, definition.m_LookRotation, pTargetPos, pTarget, pTargetNetId, NetId);
        }
    }

    /// <summary>
    /// Returns the charge from 0 to 1, or more with upgrades, for weapons whose smoke trail depends on it. Returns 0 for all
    /// others, so a charge adds no force to their explosions.
    /// </summary>
    private float ChargeOf(float pForce) =>
        m_currentWeaponDefItem.m_TrailBulletEfect == TrailBulletEfect.maxPower
            && !Numbers.AreClose(maxLaunchForce, minLaunchForce)
            ? (pForce - minLaunchForce) / (maxLaunchForce - minLaunchForce)
            : 0;

    private Explosion Arm(Explosion pExplosion, float pCharge)
    {
        pExplosion.weaponType = m_currentWeaponDefItem.m_WeaponType;
        pExplosion.owner = Object.Root;
        pExplosion.computerKills = computerKills;
        pExplosion.addOnExplosion = addOnExplosion + m_currentWeaponDefItem.m_MaxDamage * k_ChargeToForce * pCharge;
        pExplosion.addOnRange = 0;
        return pExplosion;
    }

    private void Flash()
    {
        if (m_currentWeaponDefItem.m_FireEfect is not { } template || GetFireTransform() is not { } muzzle
            || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var flash = pool.Take(template, muzzle.Position, muzzle.Rotation);
        flash.LocalScale = new Vector3(m_FlashSize);
        var efect = flash.Require<EfectionFX>();
        efect.Play();
        pool.GiveBack(flash, efect.duration);
    }
}
