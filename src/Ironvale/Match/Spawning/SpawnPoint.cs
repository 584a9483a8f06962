using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;

namespace Ironvale.Match;

/// <summary>
/// A place where tanks enter the match: a trigger zone that counts what stands in it and can be damaged. It is free when
/// nothing does and it wasn't handed out since it was last left.
/// </summary>
public sealed class SpawnPoint : Component, ITouchBegan, ITouchEnded
{
    private readonly List<(IHealth Entity, Collider Collider)> m_inside = [];
    private bool m_isDirty;

    public int numberOfTanksInZone => m_inside.Count;

    public SceneObject SpawnPointTransform => Object;

    public bool IsEmptyZone => !m_isDirty && m_inside.Count == 0;

    /// <summary>Marks it as handed out.</summary>
    public void SetDirty() => m_isDirty = true;

    /// <summary>Takes back that it was handed out, unless somebody has come.</summary>
    public void Release() => m_isDirty &= m_inside.Count > 0;

    /// <summary>Stops counting an entity that has left, died or gone; one that isn't counted changes nothing.</summary>
    public void Decrement(IHealth entity)
    {
        if (!entity.spawnPoints.Remove(this))
            return;
        m_inside.RemoveAll(one => one.Entity == entity);
        m_isDirty &= m_inside.Count > 0;
    }

    /// <summary>Counts nobody any more, as if all had left.</summary>
    public void Clear()
    {
        foreach (var (entity, _) in m_inside)
            entity.spawnPoints.Remove(this);
        m_inside.Clear();
        m_isDirty = false;
    }

    void ITouchBegan.OnTouchBegan(Touch touch)
    {
        // Of an entity's many colliders the first stands for all.
        var root = touch.Other.Entity;
        if (root.Get<IHealth>() is not { } entity || root.GetInTree<Collider>() != touch.Other
            || entity.spawnPoints.Contains(this))
            return;
        m_inside.Add((entity, touch.Other));
        entity.spawnPoints.Add(this);
    }

    void ITouchEnded.OnTouchEnded(Touch touch)
    {
        var index = m_inside.FindIndex(one => one.Collider == touch.Other);
        if (index >= 0)
            Decrement(m_inside[index].Entity);
    }
}
