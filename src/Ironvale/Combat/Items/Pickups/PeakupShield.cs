using Ironvale.Combat.Damage;

namespace Ironvale.Combat.Items;

/// <summary>Gives a shield of a certain strength, whatever the old one's was.</summary>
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
            // Unless the server has told the true one since.
            if (health.shieldLevel == m_ShieldValue)
                health.shieldLevel = before;
        };
    }
}
