namespace Ironvale.Combat.Vehicles;

/// <summary>Base of the turrets that players place. They destroy themselves after a while.</summary>
public abstract class TurretLeader : TurretRenderBase, IOrderReplace
{
    /// <summary>Seconds that it stands once it has an owner; 0 for ever.</summary>
    public float m_TimeToSelfDestroy { get; set; } = 120;

    /// <summary>The seconds left, or -1 while it has no owner.</summary>
    public virtual float orderRemove => throw new NotImplementedException();
}
