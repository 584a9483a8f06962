using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>Sends a mark on the ground back to the scene's pool when it has faded, or when a round begins anew.</summary>
public sealed class DecalPool : Component
{
    /// <summary>The pool of marks and craters.</summary>
    public const string k_Pool = GameConsts.PoolSceneName;

    private Vector3 m_prefabScale;

    static DecalPool() => GameLoop.Resetting += static () => s_List.Clear();

    /// <summary>All marks of the scene, in use or not. Take a copy to send them back in a loop.</summary>
    public static List<DecalPool> s_List { get; } = [];

    /// <summary>Nothing happens to a mark that isn't in use.</summary>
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
