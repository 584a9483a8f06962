using Ironvale.Engine.Animation;
using Ironvale.Engine.Pooling;

namespace Ironvale.Match;

/// <summary>Places an object on this device only, when the component is enabled. A fixed name that nothing uses.</summary>
public sealed class SpawnPrefabAtPoint : Component
{
    public Template? m_PreFab { get; set; }

    /// <summary>A layer mask. The placed object gets the lowest layer in it; with 0 the object keeps its own.</summary>
    public int m_SetLayerPrefb { get; set; }

    /// <summary>
    /// Whether the object comes from the pool and returns there. Otherwise it is a new one, which isn't removed.
    /// </summary>
    public bool m_UsingPool { get; set; } = true;

    /// <summary>Whether the object moves with the point.</summary>
    public bool m_Parent { get; set; }

    /// <summary>The point where the object is placed; null for the position of the object with this component.</summary>
    public SceneObject? m_PrefabPosition { get; set; }

    /// <summary>The object's animations; null for its usual ones.</summary>
    public AnimationGraph? m_Controller { get; set; }

    /// <summary>The placed object. While it exists, no other one is placed.</summary>
    public SceneObject? m_gameObject { get; set; }

    protected override void OnEnabled()
    {
        if (m_gameObject.IsAlive() || m_PreFab is null)
            return;
        var point = m_PrefabPosition ?? Object;
        var parent = m_Parent ? point : null;
        m_gameObject = m_UsingPool
            ? Pool.Require(GameConsts.PoolName).Take(m_PreFab, point.Position, point.Rotation, parent)
            : m_PreFab.Place(point.Position, point.Rotation, parent);
        if (m_SetLayerPrefb != 0)
            m_gameObject.Layer = BitOperations.TrailingZeroCount(m_SetLayerPrefb);
        if (m_Controller is not null && m_gameObject.Get<Animator>() is { } animator)
            animator.Graph = m_Controller;
    }

    protected override void OnDisabled()
    {
        if (!m_UsingPool || m_gameObject is null)
            return;
        Pool.Find(GameConsts.PoolName)?.GiveBack(m_gameObject);
        m_gameObject = null;
    }
}
