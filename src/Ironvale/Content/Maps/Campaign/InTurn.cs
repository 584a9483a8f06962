using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// The base of components that make something happen at the places of their object's children, one after the other. Each attempt
/// at the level starts with the first child again.
/// </summary>
internal abstract class InTurn : Component, INetworkSpawn
{
    private bool runs;
    private float left;
    private int next;

    /// <summary>Seconds of play until the first event, from the beginning of its stage or of the level.</summary>
    public float First { get; set; } = 2;

    /// <summary>Seconds from one event to the next.</summary>
    public float Pause { get; set; } = 15;

    /// <summary>Whether the events begin again after the last one.</summary>
    public bool Repeats { get; set; }

    public Signal<SceneObject> onSpawn { get; } = new();

    public void Spawn()
    {
        runs = true;
        left = First;
        next = 0;
    }

    public virtual void unSpawn() => runs = false;

    /// <summary>The place of the next event, or null after the last one.</summary>
    protected SceneObject? Next => runs ? Object.Children[next] : null;

    protected abstract void Happen(SceneObject place);

    /// <summary>Shortens the wait for the next event to this number of seconds, if it is longer.</summary>
    protected void Hasten(float seconds) => left = MathF.Min(left, seconds);

    protected override void OnEnabled()
    {
        GameManager.s_NetworkSpawnInChield.Add(this);
        if (GameManager.Instance is { spawner: true })
            Spawn();
    }

    protected override void OnDisabled() => GameManager.s_NetworkSpawnInChield.Remove(this);

    protected override void OnFrame()
    {
        if (!runs || GameManager.Instance is not { state: GameState.Playing })
            return;
        left -= Clock.FrameTime;
        if (left > 0)
            return;
        left += Pause;
        Happen(Object.Children[next++]);
        if (next < Object.Children.Count)
            return;
        next = 0;
        runs = Repeats;
    }
}
