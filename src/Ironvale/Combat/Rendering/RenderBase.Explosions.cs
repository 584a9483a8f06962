using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Rendering;

/// <summary>Sets off the object's own explosive and those that are attached to it.</summary>
public abstract partial class RenderBase
{
    private readonly List<glue> m_glue = [];

    /// <summary>
    /// Sets off all explosives on an object that has died. Does nothing if the object itself is given as its killer and the
    /// weapon is none.
    /// </summary>
    public void checkDetonaterSelf(Weapon pWeaponType, uint pNetIDByEnemy)
    {
        if (pWeaponType != Weapon.none || pNetIDByEnemy != NetId)
            DetonaterExplosions();
    }

    /// <summary>Sets off the object's own explosive, and then those attached to it.</summary>
    public void DetonaterExplosions()
    {
        Detonate(Object.Get<Explosion>());
        Object.GetAllInTree(m_glue);
        var all = m_glue.SelectMany(static glue => glue.rumTimeLinkedobjects).ToArray();
        m_glue.Clear();
        foreach (var attached in all)
            Detonate(attached.m_Transform.Alive()?.Get<Explosion>());
    }

    /// <summary>Sets off an explosive. On a client this only shows the explosion.</summary>
    public void Detonate(Explosion? pExplosion)
    {
        if (pExplosion is null)
            return;
        if (isServer)
            pExplosion.ApplyHit(null, MaterialEfect.defaultMat);
        else
            pExplosion.SimulateApplyHit(null, null, MaterialEfect.defaultMat);
    }
}
