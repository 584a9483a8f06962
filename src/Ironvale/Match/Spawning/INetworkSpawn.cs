namespace Ironvale.Match;

/// <summary>A part of a scene that the server's match manager starts, usually to place networked objects.</summary>
public interface INetworkSpawn
{
    /// <summary>Raised with each object that was placed.</summary>
    Signal<SceneObject> onSpawn { get; }

    void Spawn();

    /// <summary>Removes all placed objects that are still in the match.</summary>
    void unSpawn();
}
