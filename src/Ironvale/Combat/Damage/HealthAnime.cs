using Ironvale.Combat.Weapons;
using Ironvale.Engine.Animation;

namespace Ironvale.Combat.Damage;

/// <summary>
/// The health of an animated unit. When the unit dies, it is put on a layer that vehicles pass through, and its animator's
/// parameter for the death is set, if there is one.
/// </summary>
public sealed class HealthAnime : HealthCustom
{
    private Animator? m_Animator;
    private int m_InitialLayer;

    /// <summary>The animator's parameter for the death; empty for none.</summary>
    public string DeathParamAnimator { get; set; } = "Death_b";

    public override void resetInstance()
    {
        base.resetInstance();
        Object.Layer = m_InitialLayer;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_Animator = Object.GetInTree<Animator>();
        m_InitialLayer = Object.Layer;
    }

    protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        base.OnDeath(pNetIDByEnemy, pWeaponType);
        Object.Layer = Layers.Number("dead");
        if (DeathParamAnimator.Length > 0)
            m_Animator?.Set(DeathParamAnimator, true);
    }
}
