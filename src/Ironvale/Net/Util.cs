using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>Removes objects from the game: off the network, then back into their pool if they came from one.</summary>
public static partial class Util
{
    /// <summary>The name of the pool that holds networked objects and most effects.</summary>
    public const string k_Pool = GameConsts.PoolName;

    /// <summary>
    /// On the server: takes the object off the network and resets it for its next use, but leaves it in the scene.
    /// </summary>
    public static void UnSpawnNetwork(SceneObject what)
    {
        NetServer.Remove(what);
        // If a client runs in this process too, the object was already reset when it left the network.
        if (NetClient.IsActive)
            return;
        foreach (var one in what.GetAll<KvoNetworkBehaviour>())
            one.resetInstance();
    }

    /// <summary>
    /// On the server: takes the object off the network and then removes it as <see cref="RemoveInstance"/> does.
    /// </summary>
    public static void RemoveNetworkInstance(SceneObject what, bool pDestroy = true)
    {
        UnSpawnNetwork(what);
        RemoveInstance(what, pDestroy);
    }

    /// <summary>
    /// Returns the object to the pool. One that came from elsewhere is destroyed or, if pDestroy is false, only hidden. In a
    /// scene without the pool nothing happens.
    /// </summary>
    public static void RemoveInstance(SceneObject what, bool pDestroy = true)
    {
        if (Pool.Find(k_Pool) is not { } pool || pool.GiveBack(what))
            return;
        if (!pDestroy)
            what.Active = false;
        else if (pool.Holds(what))
            Log.Error($"attemp to destroy object {what.Name}, but object is in the pool!");
        else
            what.Destroy();
    }
}
