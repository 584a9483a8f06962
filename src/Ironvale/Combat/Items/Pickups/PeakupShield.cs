using Ironvale.Combat.Damage;

namespace Ironvale.Combat.Items;

/// <summary>Gives a vehicle a shield with a fixed level, whatever its present one is.</summary>
public sealed class PeakupShield : PeakupObject
{
    public float m_ShieldValue { get; set; } = 40;

    protected override bool Grant(SceneObject to)
    {
        if (to.Get<IHealth>() is not { } health)
            return false;
        health.SetShieldLevel(m_ShieldValue);
        return true;
    }

    protected override Action? Remember(SceneObject user)
    {
        if (user.Get<HealthCustom>() is not { shieldLevel: var before } health)
            return null;
        return () =>
        {
            // Called if the vehicle doesn't get the item after all. A level that the server has sent meanwhile stays.
            if (health.shieldLevel == m_ShieldValue)
                health.shieldLevel = before;
        };
    }
}
