using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Combat.Rendering;

/// <summary>What sticks to a thing goes off with it.</summary>
public abstract partial class RenderBase
{
    private readonly List<glue> m_glue = [];

    /// <summary>For a death: sets off all explosives on it, unless it has ended its own life without a weapon.</summary>
    public void checkDetonaterSelf(Weapon pWeaponType, uint pNetIDByEnemy)
    {
        if (pWeaponType != Weapon.none || pNetIDByEnemy != NetId)
            DetonaterExplosions();
    }

    /// <summary>Sets off its own explosive, then those attached to it.</summary>
    public void DetonaterExplosions()
    {
        Detonate(Object.Get<Explosion>());
        m_glue.Clear();
        Object.GetAllInTree(m_glue);
        foreach (var attached in m_glue.SelectMany(static glue => glue.rumTimeLinkedobjects).ToArray())
            Detonate(attached.m_Transform.Alive()?.Get<Explosion>());
    }

    /// <summary>On the server for real, on a client for the eye.</summary>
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
