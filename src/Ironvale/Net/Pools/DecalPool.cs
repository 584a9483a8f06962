using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>
/// Returns a mark on the ground to the scene's pool when it has faded, or when a level of the campaign is played again.
/// </summary>
public sealed class DecalPool : Component
{
    /// <summary>The name of the pool that holds marks and craters.</summary>
    public const string k_Pool = GameConsts.PoolSceneName;

    private Vector3 m_prefabScale;

    static DecalPool() => GameLoop.Resetting += static () => s_List.Clear();

    /// <summary>All marks of the scene, those in the pool too.</summary>
    public static List<DecalPool> s_List { get; } = [];

    /// <summary>Returns the mark to the pool. Does nothing if the mark isn't in use.</summary>
    public void Despawn()
    {
        if (Pool.Require(k_Pool).GiveBack(Object))
            Object.LocalScale = m_prefabScale;
    }

    protected override void OnCreated()
    {
        s_List.Add(this);
        m_prefabScale = Object.LocalScale;
        Object.Require<GroundMark>().FadedOut.Add(_ => Despawn());
    }

    protected override void OnDestroyed() => s_List.Remove(this);
}
