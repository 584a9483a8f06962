using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;

namespace Ironvale.Match;

/// <summary>
/// A place where tanks enter the match. It is a trigger zone that counts the damageable objects in it. The point is free when the
/// zone is empty and the point isn't reserved for a tank.
/// </summary>
public sealed class SpawnPoint : Component, ITouchBegan, ITouchEnded
{
    private readonly List<(IHealth Entity, Collider Collider)> m_inside = [];
    private bool m_isDirty;

    public int numberOfTanksInZone => m_inside.Count;

    public SceneObject SpawnPointTransform => Object;

    public bool IsEmptyZone => !m_isDirty && m_inside.Count == 0;

    /// <summary>Reserves the point for a tank.</summary>
    public void SetDirty() => m_isDirty = true;

    /// <summary>Ends the reservation, unless an object is in the zone.</summary>
    public void Release() => m_isDirty &= m_inside.Count > 0;

    /// <summary>
    /// Stops counting an object that has left the zone, died or disappeared. If it was the last one, the reservation ends too.
    /// Does nothing if the object isn't counted.
    /// </summary>
    public void Decrement(IHealth entity)
    {
        if (!entity.spawnPoints.Remove(this))
            return;
        m_inside.RemoveAll(one => one.Entity == entity);
        m_isDirty &= m_inside.Count > 0;
    }

    /// <summary>Stops counting all objects and ends the reservation.</summary>
    public void Clear()
    {
        foreach (var (entity, _) in m_inside)
            entity.spawnPoints.Remove(this);
        m_inside.Clear();
        m_isDirty = false;
    }

    void ITouchBegan.OnTouchBegan(Touch touch)
    {
        // An entity may have many colliders; only the first one is counted.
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
