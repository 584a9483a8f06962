namespace Ironvale.Match;

/// <summary>Places networked objects in a scene when the server's match manager says so.</summary>
public interface INetworkSpawn
{
    /// <summary>Raised with each object that was placed.</summary>
    Signal<SceneObject> onSpawn { get; }

    void Spawn();

    /// <summary>Removes all placed objects that are still in the match.</summary>
    void unSpawn();
}
