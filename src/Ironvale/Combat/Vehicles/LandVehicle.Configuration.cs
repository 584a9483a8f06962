namespace Ironvale.Combat.Vehicles;

/// <summary>What kind of vehicle it is. Upgrades are kept apart from the catalogue's values, as shares of them.</summary>
public partial class LandVehicle
{
    [Authored] private bool m_EnableMoveTurrent;

    /// <summary>Whether the turret turns on its own, rather than with the vehicle.</summary>
    public bool enableMoveTurrent
    {
        get => m_EnableMoveTurrent;
        set
        {
            m_EnableMoveTurrent = value;
            ConfigureMoveTurrent();
        }
    }

    /// <summary>How much better an upgraded value is, as a share of the plain one; 0 without a plain one.</summary>
    public static float CalcIncUpgrade(float myItem, float itemRef) => Numbers.AreClose(itemRef, 0) ? 0 : myItem / itemRef - 1;

    private void SetVehicleID(string pValue)
    {
        m_vehicleID.Value = pValue;
        ChangeVehicleID();
    }

    private void ChangeVehicleID() { }

    private void ConfigureMoveTurrent()
    {
        if (m_AutoFire is null || m_Shooting is null)
            return;
        m_Shooting.turret = Turret ?? Object;
        m_AutoFire.SetShooting(m_Shooting);
    }
}
