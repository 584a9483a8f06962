using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match.Objectives;

/// <summary>Makes a unit a target of the mission. Objectives are told when it is destroyed by this device's player.</summary>
public class Npc : Component
{
    private HealthCustom? m_Health;

    /// <param name="pNetIDByEnemy">The network id of the killer.</param>
    protected virtual bool Counts(uint pNetIDByEnemy) => NetObject.Find(pNetIDByEnemy) is { IsLocalPlayer: true };

    protected override void OnCreated()
    {
        m_Health = Object.Require<HealthCustom>();
        m_Health.onDeath += OnDied;
    }

    protected override void OnDestroyed() => m_Health?.onDeath -= OnDied;

    private void OnDied(uint pNetIDByEnemy, Weapon pWeapn)
    {
        if (Counts(pNetIDByEnemy))
            TimeEventManager.PostNotification(GameConsts.k_EVENT_DESTROY_NPC, this);
    }
}
