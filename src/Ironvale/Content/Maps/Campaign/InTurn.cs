using Ironvale.Content.Effects;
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
    private SceneObject? arrow;

    /// <summary>
    /// Seconds of play until the first event, from the beginning of the level, or of the part of the level to which the events
    /// belong.
    /// </summary>
    public float First { get; set; } = 2;

    /// <summary>Seconds from one event to the next.</summary>
    public float Pause { get; set; } = 15;

    /// <summary>The most seconds until the next event after the player has dealt with all earlier ones.</summary>
    public float QuickPause { get; set; } = 10;

    /// <summary>Whether an arrow leads to the next place after the player has dealt with all earlier events.</summary>
    public bool ShowsNext { get; set; }

    /// <summary>Whether the events begin again after the last one.</summary>
    public bool Repeats { get; set; }

    public Signal<SceneObject> onSpawn { get; } = new();

    /// <summary>Whether the player has dealt with all earlier events.</summary>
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
        arrow.Alive()?.Destroy();
    }

    protected abstract void Happen(SceneObject place);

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
        {
            left = MathF.Min(left, QuickPause);
            if (ShowsNext && !arrow.IsAlive())
                arrow = MissionArrow.Template.Place(Object.Children[next].Position);
        }
        left -= Clock.FrameTime;
        if (left > 0)
            return;
        left += Pause;
        arrow.Alive()?.Destroy();
        Happen(Object.Children[next++]);
        if (next < Object.Children.Count)
            return;
        next = 0;
        runs = Repeats;
    }
}
