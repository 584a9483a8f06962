namespace Ironvale.Combat.Damage;

/// <summary>Lets something be run over or rammed. Sits beside its health.</summary>
public sealed partial class ImpactDamage : Component
{
    /// <summary>Where the damage is done: momentum, damage and who did it.</summary>
    public event Action<Vector3, float, SceneObject>? OnTakenDamage { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>The same where the impact is only reported to the server.</summary>
    public event Action<Vector3, float, SceneObject>? OnPreTakenDamage { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>The layers of those who can hurt it so.</summary>
    public int m_LayerCollider { get; set; }

    /// <summary>Touches of triggers count, instead of collisions.</summary>
    public bool ApplyOnTrigger { get; set; }

    /// <summary>Other parts of the same body, which an impact here spares for a while.</summary>
    public ImpactDamage[] m_DelayImpactObjects { get; set; } = [];

    /// <summary>Seconds for which they are spared.</summary>
    public float M_DalayImpact { get; set; }

    public void DelayImpact(float pSeconds) => throw new NotImplementedException();
}
