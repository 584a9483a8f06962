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
    private SceneObject? sign;

    /// <summary>
    /// Seconds of play until the first event, from the beginning of the level, or of the part of the level to which the events
    /// belong.
    /// </summary>
    public float First { get; set; } = 2;

    /// <summary>Seconds from one event to the next.</summary>
    public float Pause { get; set; } = 15;

    /// <summary>
    /// The most seconds until the next event when nothing is left of the earlier events, such as crates or coins that the player
    /// has to collect.
    /// </summary>
    public float QuickPause { get; set; } = 10;

    /// <summary>Whether the events begin again after the last one.</summary>
    public bool Repeats { get; set; }

    public Signal<SceneObject> onSpawn { get; } = new();

    /// <summary>Whether nothing of the earlier events is left.</summary>
    protected abstract bool IsDone { get; }

    public void Spawn()
    {
        runs = true;
        left = First;
        next = 0;
    }

    public virtual void unSpawn()
    {
        runs = false;
        sign.Alive()?.Destroy();
    }

    protected abstract void Happen(SceneObject place);

    /// <summary>Makes it the turn of a place now. The turns then go on from there.</summary>
    protected void TakeTurn(SceneObject place)
    {
        next = place.SiblingIndex;
        left = 0;
    }

    /// <summary>
    /// Called when nothing of the earlier events is left. May return a sign at the next place, which disappears when something
    /// happens there.
    /// </summary>
    protected virtual SceneObject? ShowNext(SceneObject place) => null;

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
        if (IsDone)
            left = MathF.Min(left, QuickPause);
        left -= Clock.FrameTime;
        if (left > 0)
        {
            if (IsDone && !sign.IsAlive())
                sign = ShowNext(Object.Children[next]);
            return;
        }
        left += Pause;
        sign.Alive()?.Destroy();
        Happen(Object.Children[next++]);
        if (next < Object.Children.Count)
            return;
        next = 0;
        runs = Repeats;
    }
}
