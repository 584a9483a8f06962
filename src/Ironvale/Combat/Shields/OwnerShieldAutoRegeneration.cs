using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Net;

namespace Ironvale.Combat.Shields;

/// <summary>
/// Restores its owner's shield. It only exists on the owner's device, which asks the server to set each new shield level.
/// </summary>
public sealed class OwnerShieldAutoRegeneration : Component, IOwner
{
    /// <summary>Seconds between two new shield levels.</summary>
    private const float k_Interval = 2;

    /// <summary>
    /// The catalogue's original of this equipment, with the values that players buy; null if no catalogue is loaded.
    /// </summary>
    public static OwnerShieldAutoRegeneration? Best =>
        ArtefactLibrary.DefinitionOf(ArtefactType.ShieldAutoRegeneration).GameObjectPrefab?.Original
            .Get<OwnerShieldAutoRegeneration>();

    private HealthCustom? m_Owner;
    private float m_amount;

    // The shield with which the vehicle returns to the battle if it doesn't have this equipment.
    private float m_usualShield;

    public float m_maxShield { get; set; } = 60;

    public float m_amountRestorePerSecond { get; set; } = 5;

    public SceneObject? owner => m_Owner.Alive()?.Object;

    public void SetLeader(SceneObject? leader)
    {
        ReleaseOwner();
        m_Owner = leader?.Get<HealthCustom>();
        m_usualShield = m_Owner?.defaultShieldLevel ?? 0;
        m_Owner?.defaultShieldLevel = m_maxShield;
    }

    protected override void OnDestroyed() => ReleaseOwner();

    protected override void OnFrame()
    {
        if (!m_Owner.IsAlive())
            return;
        m_amount += Clock.FrameTime;
        if (m_amount <= k_Interval)
            return;
        Restore(m_Owner, m_Owner.shieldLevel);
        m_amount = 0;
    }

    private void ReleaseOwner()
    {
        // The vehicle may have been changed to one with a shield of its own.
        if (m_Owner.IsAlive() && m_Owner.defaultShieldLevel == m_maxShield)
            m_Owner.defaultShieldLevel = m_usualShield;
    }

    private void Restore(HealthCustom of, float level)
    {
        if (level >= m_maxShield || of.IsDeath())
            return;
        // The bubble around the vehicle takes the first level of a new shield as its full one, so the full level is sent first.
        if (level == 0)
            of.CallCmdSetShieldLevel(NetworkUtil.Compress(m_maxShield));
        of.CallCmdSetShieldLevel(NetworkUtil.Compress(MathF.Min(m_maxShield, level + m_amount * m_amountRestorePerSecond)));
    }
}
