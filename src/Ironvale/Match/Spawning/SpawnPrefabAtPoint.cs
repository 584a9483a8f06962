using Ironvale.Engine.Animation;
using Ironvale.Engine.Pooling;

namespace Ironvale.Match;

/// <summary>Places something on this peer alone as long as it is enabled itself.</summary>
public sealed class SpawnPrefabAtPoint : Component
{
    public Template? m_PreFab { get; set; }

    /// <summary>The thing's layer is the lowest one of these; with none it keeps its own.</summary>
    public int m_SetLayerPrefb { get; set; }

    /// <summary>Whether it comes from the pool and returns there. A plain copy stays for good.</summary>
    public bool m_UsingPool { get; set; } = true;

    /// <summary>Whether it moves with the point.</summary>
    public bool m_Parent { get; set; }

    /// <summary>Where it is placed, if not here.</summary>
    public SceneObject? m_PrefabPosition { get; set; }

    /// <summary>How it moves, if not as usual.</summary>
    public AnimationGraph? m_Controller { get; set; }

    /// <summary>What was placed; while there is something, nothing else is.</summary>
    [NotAuthored]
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
