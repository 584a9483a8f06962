using Ironvale.Combat.Damage;

namespace Ironvale.Match;

/// <summary>
/// A place where tanks enter the match: a trigger zone that counts who stands in it. It is free when nobody does and it
/// wasn't handed out since it was last left.
/// </summary>
public sealed class SpawnPoint : Component
{
    public int numberOfTanksInZone { get; private set; }

    public SceneObject SpawnPointTransform => Object;

    public bool IsEmptyZone => !m_isDirty && numberOfTanksInZone == 0;

    private bool m_isDirty;

    /// <summary>Marks it as handed out.</summary>
    public void SetDirty() => m_isDirty = true;

    /// <summary>Stops counting someone who has left, died or gone.</summary>
    public void Decrement(IHealth entity) => entity.spawnPoints.Remove(this);
}
