using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>Places one object at the position of the object that has this component.</summary>
public class NetworkSpawnPrefabAtPoint : NetworkSpawner
{
    public Template? m_PreFab { get; set; }

    public override void Spawn() => SpawnAt(Object);

    protected void SpawnAt(SceneObject point)
    {
        var what = Take(
            m_PreFab ?? throw new InvalidOperationException($"{this} has nothing to place: set {nameof(m_PreFab)}."), point);
        InternalOnSpawn(what);
        NetServer.Spawn(what);
    }

    /// <summary>Sets the object up before clients are shown it.</summary>
    protected virtual void InternalOnSpawn(SceneObject what) => onSpawn.Raise(what);
}
