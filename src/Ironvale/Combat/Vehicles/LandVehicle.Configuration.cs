using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// The values of the vehicle's kind. Properties such as speed have the catalogue's value; others such as addOnSpeed have the
/// change by upgrades and wear, as a share of the catalogue's value.
/// </summary>
public partial class LandVehicle
{
    private bool m_EnableMoveTurrent;
    private bool m_ShieldIsOfCatalogue;

    /// <summary>Whether the turret turns separately from the hull.</summary>
    public bool enableMoveTurrent
    {
        get => m_EnableMoveTurrent;
        set
        {
            m_EnableMoveTurrent = value;
            ConfigureMoveTurrent();
        }
    }

    /// <summary>Returns by which share a value exceeds the original one; 0 if the original one is 0.</summary>
    public static float CalcIncUpgrade(float myItem, float itemRef) => Numbers.AreClose(itemRef, 0) ? 0 : myItem / itemRef - 1;

    /// <summary>
    /// Takes over a definition, which may contain the player's upgrades. The owner's client sends those of the armour and the gun
    /// to the server.
    /// </summary>
    public void ConfigTank(TankTypeDefinition pDefinition)
    {
        var plain = TankLibrary.GetTankDataForId(pDefinition.id);
        speed = plain.speed;
        addOnSpeed = CalcIncUpgrade(pDefinition.speed, plain.speed);
        turnSpeed = plain.turnSpeed;
        turretSpeed = plain.turretSpeed;
        ConfigHealth(pDefinition, plain);
        m_Rigidbody!.Mass = pDefinition.mass;
        treadmills = pDefinition.treadmills;
        if (m_Shooting is not null)
            ConfigGun(m_Shooting, pDefinition.primaryWeapon, plain.primaryWeapon);
    }

    private void ConfigHealth(TankTypeDefinition definition, TankTypeDefinition plain)
    {
        if (m_health is null)
            return;
        m_health.armor = plain.armor;
        // Clients get the health and shield from the server.
        var isTold = NetClient.IsActive && !NetServer.IsActive;
        if (plain.shieldLevel > 0 && !isTold)
            m_health.SetShieldLevel(plain.shieldLevel);
        // The shield that the vehicle has whenever it returns to the battle.
        if (plain.shieldLevel > 0 || m_ShieldIsOfCatalogue)
        {
            m_health.defaultShieldLevel = plain.shieldLevel;
            m_ShieldIsOfCatalogue = plain.shieldLevel > 0;
        }
        var isWhole = m_health.currentHealth == m_health.startingHealth;
        m_health.startingHealth = plain.health;
        // A vehicle with full health keeps full health when it becomes another kind.
        if (isWhole && NetServer.IsActive)
            m_health.currentHealth = plain.health;
        // The health may have arrived before the starting health was known, so its effects are updated.
        if (isTold)
            m_health.ChangeHealth(m_health.currentHealth);
        m_health.addOnArmor = CalcIncUpgrade(definition.armor, plain.armor);
        m_health.SendAddOnToServer();
    }

    private void ConfigGun(Shooting gun, TankTypeWeaponDefinition weapon, TankTypeWeaponDefinition plain)
    {
        gun.weapon = weapon.weapon;
        gun.firesPerSecond = plain.firesPerSecond;
        gun.minLaunchForce = weapon.minLaunchForce;
        gun.maxLaunchForce = plain.maxLaunchForce;
        gun.maxChargeTime = weapon.chargeTime;
        gun.maxCountAmmo = weapon.countAmmo;
        gun.retreat = weapon.retreat;
        gun.fireRecoilMagnitude = weapon.fireRecoilMagnitude;
        gun.fireRecoilSpeed = weapon.fireRecoilSpeed;
        gun.fireRecoilCurve = weapon.fireRecoilCurve;
        gun.recoilItem = render?.recoilItem;
        gun.addOnExplosion = weapon.addOnExplosion;
        gun.addMaxLaunchForce = CalcIncUpgrade(weapon.maxLaunchForce, plain.maxLaunchForce);
        gun.addFiresPerSecond = CalcIncUpgrade(weapon.firesPerSecond, plain.firesPerSecond);
        gun.SendAddOnToServer();
    }

    private void SetVehicleID(string pValue)
    {
        m_vehicleID.Value = pValue;
        ChangeVehicleID();
    }

    /// <summary>Takes over the definition of the vehicle's id. An unknown id changes nothing.</summary>
    private void ChangeVehicleID()
    {
        var definition = TankLibrary.GetTankDataForId(m_vehicleID);
        if (definition.id.Length == 0)
            return;
        prefabRender = definition.displayPrefab;
        if (IsLocalPlayer && PlayerDataManager.Instance is { } player)
        {
            definition = player.GetUnlockedTank(definition.id).ApplyAddOn(definition, applyDebuffer: true);
            enableMoveTurrent = player.HaveUpgradeItemInTank(definition.id, GameConsts.k_INC_TurretTurnN2);
        }
        ConfigTank(definition);
    }

    private void ConfigureMoveTurrent()
    {
        if (m_AutoFire is null || m_Shooting is null)
            return;
        m_Shooting.turret = Turret ?? Object;
        m_AutoFire.SetShooting(m_Shooting);
    }
}
