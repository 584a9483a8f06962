namespace Ironvale.Engine.Graphics;

/// <summary>
/// Emits many short-lived particles from its object: smoke, sparks, coins. <see cref="Play"/>, <see cref="Stop"/> and
/// <see cref="Clear"/> also apply to the active systems of the object's children.
/// </summary>
public sealed partial class ParticleSystem : Component
{
    internal static readonly List<ParticleSystem> Running = [];

    private double playedAt = double.NegativeInfinity;

    public ParticleSettings Settings { get; set; } = new();

    /// <summary>Whether the system starts each time it is enabled.</summary>
    public bool PlaysWhenEnabled { get; set; } = true;

    /// <summary>A factor for the number of particles per second.</summary>
    public float Rate { get; set; } = 1;

    /// <summary>
    /// Whether the system emits nothing for now, even if it is played. A system that is playing continues when this becomes
    /// false.
    /// </summary>
    public bool IsMuted { get; set; }

    public float Duration => Settings.Duration;

    /// <summary>
    /// True from <see cref="Play"/> to <see cref="Stop"/>, or until the last particle of a system that doesn't loop is
    /// gone. False while muted.
    /// </summary>
    public bool IsPlaying =>
        IsRunning && !IsMuted && playedAt >= 0
        && (Settings.Loops || Clock.GameTime < playedAt + Settings.Duration + Settings.Lifetime.Max);

    /// <summary>Starts from the beginning. Existing particles stay.</summary>
    public void Play() => ForAllBelow(static system => system.PlayAlone());

    /// <summary>Stops emitting. Existing particles stay until the end of their lives.</summary>
    public void Stop() => ForAllBelow(static system => system.StopAlone());

    /// <summary>Removes all particles immediately.</summary>
    public void Clear() => ForAllBelow(static system => system.count = 0);

    protected internal override void OnCreated() => random = new RandomSource(++created);

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        if (PlaysWhenEnabled)
            PlayAlone();
    }

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        StopAlone();
        count = 0;
    }

    private void PlayAlone()
    {
        playedAt = Clock.GameTime;
        owed = Settings.Burst;
        lastPosition = Object.Position;
    }

    private void StopAlone()
    {
        playedAt = double.NegativeInfinity;
        owed = 0;
    }

    private void ForAllBelow(Action<ParticleSystem> action)
    {
        var systems = Object.GetAllInTree<ParticleSystem>();
        foreach (var system in systems)
            action(system);
    }
}
