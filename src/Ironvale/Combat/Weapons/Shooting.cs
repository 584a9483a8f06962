using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// The gun of any unit. The client or server with authority over the unit fires it; the server creates the projectiles.
/// </summary>
public sealed partial class Shooting : KvoNetworkBehaviour
{
    private readonly Synced<short> m_CurrentCountAmmo;
    private short m_CurrentCountAmmoInitial;
    private Weapon m_CurrentWeapon;
    private WeaponDefItem m_currentWeaponDefItem = WeaponDefItem.Empty;
    private SceneObject? m_ComputerKills;
    private Body? m_Rigidbody;
    private LandVehicle? m_LandVehicle;

    public Shooting()
    {
        laying = new GunLaying(this);
        lineOfFire = new LineOfFire(this);
        var state = NewStateAfterZero();
        m_CurrentCountAmmo = state.Field<short>(0x1);
        m_NetworkLocalPoolShell = state.List(0x2, Wire.Packed, RebuildShells);
        CallCmdCreateBullets = ToServer(0x898F6A12, CmdCreateBullets, channel: 4);
        CallCmdResetPositionShell = ToServer(0x39C5DC9B, CmdResetPositionShell);
        CallCmdSendAddOnToServer = ToServer(0xA08625F3, CmdSendAddOnToServer);
        CallRpcFireRecoil = ToClients(0xC6203B91, RpcFireRecoil);
    }

    /// <summary>Calculates the elevation of the barrel.</summary>
    public GunLaying laying { get; }

    public LineOfFire lineOfFire { get; }

    public Weapon weapon { get; set; }

    /// <summary>The full ammunition; negative for endless ammunition.</summary>
    public short maxCountAmmo { get; set; } = -1;

    /// <summary>The remaining ammunition, if it is limited.</summary>
    public short Networkm_CurrentCountAmmo { get => m_CurrentCountAmmo; set => m_CurrentCountAmmo.Value = value; }

    /// <summary>An addition to the force of explosions as a share. The damage stays the same.</summary>
    public float addOnExplosion { get; set; }

    /// <summary>An addition to the speed of shots as a share; 0.2 adds a fifth.</summary>
    public float addMaxLaunchForce { get; set; }

    /// <summary>An addition to the rate of fire as a share.</summary>
    public float addFiresPerSecond { get; set; }

    public AudioSource? m_ShootingAudio { get; set; }

    /// <summary>The sound of this gun; null for the usual sound of what it fires.</summary>
    public AudioClip? m_FireClip { get; set; }

    /// <summary>The size of the flash at the muzzle, relative to the one of its weapon.</summary>
    public float m_FlashSize { get; set; } = 1;

    /// <summary>
    /// The muzzle, whose forward direction is that of the shots; null for launchers that fire mounted missiles.
    /// </summary>
    public SceneObject? fireTransform { get; set; }

    /// <summary>The unit to which kills are credited; by default the one that has the gun.</summary>
    public SceneObject? computerKills { get => m_ComputerKills.Alive() ?? Object.Root; set => m_ComputerKills = value; }

    /// <summary>Damage per second, to compare weapons.</summary>
    public float FactorPower => m_currentWeaponDefItem.m_MaxDamage * FireRate;

    /// <summary>The velocity of the land vehicle that carries the gun; zero for other units.</summary>
    public Vector3 OwnSpeed => m_LandVehicle?.currentSpeed ?? Vector3.Zero;

    protected override float SendInterval => 0.2f;

    /// <summary>Returns the muzzle, or else the next missile; null for an empty launcher.</summary>
    public SceneObject? GetFireTransform() =>
        fireTransform.Alive() ?? (shellPosicion.Length > 0 && m_LocalPoolShell.Count > 0 ? m_LocalPoolShell[^1] : null);

    /// <summary>Makes the gun ready when its vehicle returns to the battle.</summary>
    public void SetDefaults()
    {
        m_InReloadTime = false;
        m_OwesShot = false;
        canFire = true;
        currentLaunchForce = minLaunchForce;
        if (m_AimSlider is not { } gauge)
            return;
        gauge.Minimum = minLaunchForce;
        gauge.Maximum = FullForce;
        gauge.Value = minLaunchForce;
    }

    /// <summary>On the owner's client: sends the player's upgrades of the gun to the server.</summary>
    public void SendAddOnToServer()
    {
        if (!NetServer.IsActive && HasAuthority && (addOnExplosion > 0 || addMaxLaunchForce > 0 || addFiresPerSecond > 0))
        {
            CallCmdSendAddOnToServer(
                NetworkUtil.Compress(addOnExplosion),
                NetworkUtil.Compress(addMaxLaunchForce),
                NetworkUtil.Compress(addFiresPerSecond));
        }
    }

    public override void resetInstance()
    {
        base.resetInstance();
        DespawLocalPoolShell();
        fired = true;
        computerKills = null;
        Networkm_CurrentCountAmmo = m_CurrentCountAmmoInitial;
        addOnExplosion = 0;
        addMaxLaunchForce = 0;
        addFiresPerSecond = 0;
        glueLinkHelper.RemoveGlueLink(Object);
    }

    /// <summary>
    /// Shows and plays a shot. Called on the server and on every client when the projectile appears there. Does nothing on the
    /// client that fired, which has shown the shot already.
    /// </summary>
    internal void PlayFire()
    {
        if (!AnswersTrigger)
            PlayShot();
    }

    private void PlayShot()
    {
        m_ShootingAudio?.PlayOnce(m_FireClip ?? m_currentWeaponDefItem.m_FireClip);
        if (GameLoop.IsWatched)
            Flash();
    }

    protected override void OnCreated()
    {
        m_Rigidbody = Object.Get<Body>();
        m_LandVehicle = Object.Get<LandVehicle>();
        m_CurrentCountAmmoInitial = m_CurrentCountAmmo;
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        canFire = true;
        m_InReloadTime = false;
        if (!NetServer.IsActive)
            RebuildShells();
    }

    protected override void OnAuthorityGained()
    {
        SpawLocalPoolShell();
        SendAddOnToServer();
    }

    protected override void OnFrame()
    {
        if (m_CurrentWeapon != weapon && InventoryManager.InstanceExists)
            SetupShooting();
        if (!HasAuthority)
            return;
        UpdateCanFire();
        if (canFire && m_OwesShot)
        {
            m_OwesShot = false;
            ImediateFire();
        }
        if (canFire)
            m_AimSlider?.Value = currentLaunchForce;
    }

    /// <summary>Takes over the definition of the weapon.</summary>
    private void SetupShooting()
    {
        m_CurrentWeapon = weapon;
        m_currentWeaponDefItem = InventoryManager.Instance?.GetItem(weapon) ?? WeaponDefItem.Empty;
        if (HasAuthority)
            ResetPositionShell();
        else if (NetServer.IsActive)
            Networkm_CurrentCountAmmo = maxCountAmmo;
    }
}
