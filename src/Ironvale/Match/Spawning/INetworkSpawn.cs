namespace Ironvale.Match;

/// <summary>Places networked objects in a scene when the server's match manager says so.</summary>
public interface INetworkSpawn
{
    /// <summary>Raised with each object that it has placed.</summary>
    Signal<SceneObject> onSpawn { get; }

    void Spawn();

    /// <summary>Takes back what is still in use of the objects that it has placed.</summary>
    void unSpawn();
}
