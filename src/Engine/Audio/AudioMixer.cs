namespace Ironvale.Engine.Audio;

/// <summary>
/// Groups of sounds whose volumes are set together, by name and in decibels: 0 leaves them as they are, -6 halves them,
/// -80 is silence.
/// </summary>
public sealed class AudioMixer
{
    private readonly Dictionary<string, MixerGroup> groups = [];

    /// <param name="volumeName">By which the group's volume is read and set.</param>
    /// <param name="within">A group whose volume counts too.</param>
    public MixerGroup AddGroup(string volumeName, MixerGroup? within = null) =>
        groups[volumeName] = new MixerGroup(within);

    public float GetDecibels(string volumeName) => Find(volumeName).Decibels;

    public void SetDecibels(string volumeName, float decibels) => Find(volumeName).Decibels = decibels;

    private MixerGroup Find(string volumeName) => groups.TryGetValue(volumeName, out var group)
        ? group
        : throw new ArgumentException($"The mixer has no volume {volumeName}, only {string.Join(", ", groups.Keys)}.");
}

public sealed class MixerGroup(MixerGroup? within)
{
    private float decibels;
    private float own = 1;
    private float duckedBy;
    private float duckSeconds;
    private double duckedUntil;

    public float Decibels
    {
        get => decibels;
        set
        {
            decibels = value;
            own = MathF.Pow(10, value / 20);
        }
    }

    /// <summary>By which samples are multiplied, the groups around it included.</summary>
    public float Gain => own * Ducking * (within?.Gain ?? 1);

    private float Ducking
    {
        get
        {
            // The clock may have started anew since.
            var left = (float)(duckedUntil - Clock.RealTime);
            return left > 0 && left <= duckSeconds ? MathF.Pow(10, -duckedBy * left / duckSeconds / 20) : 1;
        }
    }

    /// <summary>Turns the group down at once and back up bit by bit, so that something more important is heard.</summary>
    public void Duck(float by, float seconds)
    {
        if (Ducking < MathF.Pow(10, -by / 20))
            return;
        duckedBy = by;
        duckSeconds = seconds;
        duckedUntil = Clock.RealTime + seconds;
    }
}
