using Ironvale.Combat.Weapons;

namespace Ironvale.Match.Objectives;

/// <summary>The player's health must not fall below a share of its full value.</summary>
public sealed class DontTakeDamage : OnTakeDamageObjective
{
    /// <summary>The share of the full health; 1 forbids any damage.</summary>
    public float m_HealthRatio { get; set; } = 1;

    public override string objectiveDescription => m_HealthRatio == 1
        ? Strings.GetValue("DontTakeDamage.Any")
        : Strings.GetValue("DontTakeDamage.Above", (int)MathF.Round(m_HealthRatio * 100));

    // The short text doesn't name the share, so it only serves where any damage is forbidden.
    public override string objectiveSummary =>
        m_HealthRatio == 1 ? Strings.GetValue("DontTakeDamage.Summary") : objectiveDescription;

    protected override void onTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeapn)
    {
        if (PlayerHealths.Any(health => health.currentHealth / health.startingHealth < m_HealthRatio))
            Failed();
    }
}
