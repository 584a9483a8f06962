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

    /// <summary>The most seconds until the next event while the player waits for it.</summary>
    public float QuickPause { get; set; } = 10;

    /// <summary>Whether the events begin again after the last one.</summary>
    public bool Repeats { get; set; }

    public Signal<SceneObject> onSpawn { get; } = new();

    /// <summary>Whether the player waits for the next event.</summary>
    protected abstract bool IsAwaited { get; }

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

    /// <summary>Returns the place of the next event, or null if nothing happens this time.</summary>
    /// <param name="turn">The place whose turn it is.</param>
    protected virtual SceneObject? Choose(SceneObject turn) => turn;

    /// <summary>
    /// Called while the player waits. May return a sign at the next place, which disappears when something happens there.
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
        if (IsAwaited)
            left = MathF.Min(left, QuickPause);
        left -= Clock.FrameTime;
        if (left > 0)
        {
            if (IsAwaited && !sign.IsAlive())
                sign = ShowNext(Object.Children[next]);
            return;
        }
        left += Pause;
        sign.Alive()?.Destroy();
        if (Choose(Object.Children[next++]) is { } place)
            Happen(place);
        if (next < Object.Children.Count)
            return;
        next = 0;
        runs = Repeats;
    }
}
