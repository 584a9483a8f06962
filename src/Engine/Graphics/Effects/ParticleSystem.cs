namespace Ironvale.Engine.Graphics;

/// <summary>
/// Many short-lived things that fly from its object along its forward: smoke, sparks, coins. Playing, stopping and
/// clearing include the active systems below it.
/// </summary>
public sealed partial class ParticleSystem : Component
{
    internal static readonly List<ParticleSystem> Running = [];

    private double playedAt = double.NegativeInfinity;

    public ParticleSettings Settings { get; set; } = new();

    /// <summary>Whether it plays each time it is enabled.</summary>
    public bool PlaysWhenEnabled { get; set; } = true;

    /// <summary>How much of what the settings say it emits now: 0.5 is half as many particles in a second.</summary>
    public float Rate { get; set; } = 1;

    /// <summary>Whether it emits nothing for now, whoever plays it. What plays by then goes on afterwards.</summary>
    public bool IsMuted { get; set; }

    public float Duration => Settings.Duration;

    /// <summary>
    /// From <see cref="Play"/> to <see cref="Stop"/>, or until the last particle of a system that doesn't loop is gone. A muted
    /// one doesn't.
    /// </summary>
    public bool IsPlaying =>
        IsRunning && !IsMuted && playedAt >= 0 && (Settings.Loops || Clock.GameTime < playedAt + Settings.Duration + Settings.Lifetime.Max);

    /// <summary>Starts from the beginning; particles that still fly go on.</summary>
    public void Play() => ForAllBelow(static system => system.PlayAlone());

    /// <summary>Emits no more; the particles that fly end their lives.</summary>
    public void Stop() => ForAllBelow(static system => system.StopAlone());

    /// <summary>Removes all particles at once.</summary>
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
