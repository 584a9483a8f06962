using Ironvale.Engine.Graphics;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>Returns an effect to the pool as soon as no camera sees it. A fixed name that nothing uses.</summary>
public sealed class DespawnOutOfScree : Component, IUnseen
{
    public bool AutoDespawn { get; set; } = true;

    public void OnUnseen()
    {
        if (AutoDespawn && Object.ActiveInTree)
            Pool.Find(Util.k_Pool)?.GiveBack(Object);
    }
}
