/*
 * Attaches a pooled smoke object to the vehicle once its health falls to 40 % of the starting
 * health. OnChangeHealth starts and ends the smoke; SetDefaults, a reset, death and destruction
 * end it too. The methods share m_Smoke, which is null while no smoke is attached.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>The smoke of a badly damaged vehicle.</summary>
public sealed partial class Health
{
    private const float C_MinHealthToSmoke = 0.4f;
    private const float k_SmokeFadeTime = 3;

    private SceneObject? m_Smoke;
    private SceneObject? m_SmokePos;

    /// <summary>Whether the vehicle has so little health that it smokes.</summary>
    public bool IsBadlyDamaged => currentHealth / startingHealth <= C_MinHealthToSmoke;

    /// <summary>The object from which the smoke rises; the vehicle itself if its model defines no place for the smoke.</summary>
    public SceneObject? smokePos
    {
        get => m_SmokePos.Alive() ?? Object;
        set
        {
            if (m_SmokePos == value)
                return;
            // Noted before HideSmoke clears m_Smoke, so that the smoke can reappear at the new
            // place.
            var smokes = m_Smoke is not null;
            HideSmoke();
            m_SmokePos = value;
            if (smokes)
                ShowSmoke();
        }
    }

    public override void SetDefaults()
    {
        base.SetDefaults();
        HideSmoke();
    }

    public override void resetInstance()
    {
        base.resetInstance();
        HideSmoke();
    }

    protected override void OnChangeHealth(float pHealth)
    {
        base.OnChangeHealth(pHealth);
        if (!GameLoop.IsWatched)
            return;
        var isLow = pHealth / startingHealth <= C_MinHealthToSmoke;
        // With a starting health of 1000, smoke starts at 400. At 0 neither branch runs, and
        // OnDeath ends the smoke.
        if (isLow && pHealth > 0 && m_Smoke is null)
            ShowSmoke();
        else if (!isLow)
            HideSmoke();
    }

    /// <summary>
    /// Needs m_Smoke to be null, or the earlier smoke would never return to the pool. Without a
    /// template or pool it stays null, and the next change at low health tries again.
    /// </summary>
    private void ShowSmoke()
    {
        if (Template.Find(GameConsts.PoolPreSmoke) is not { } template || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        m_Smoke = pool.Take(template, smokePos!.Position, smokePos.Rotation);
        m_Smoke.GetInTree<ParticleSystem>()?.Play();
        glueHelper.AddGlueCenter(smokePos, m_Smoke);
    }

    private void HideSmoke()
    {
        if (m_Smoke is null)
            return;
        // Once unglued, the smoke stays behind while its last particles fade.
        glueLinkHelper.RemoveGlueLink(m_Smoke);
        Pool.Find(Util.k_Pool)?.GiveBack(m_Smoke, k_SmokeFadeTime);
        m_Smoke.GetInTree<ParticleSystem>()?.Stop();
        m_Smoke = null;
    }
}
