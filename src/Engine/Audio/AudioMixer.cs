namespace Ironvale.Engine.Audio;

/// <summary>
/// Named groups of sounds, each with a volume in decibels: 0 leaves sounds unchanged, -6 halves them, -80 is silence.
/// </summary>
public sealed class AudioMixer
{
    private readonly Dictionary<string, MixerGroup> groups = [];

    /// <param name="volumeName">The name by which the group's volume is read and set.</param>
    /// <param name="within">A parent group, whose volume also applies.</param>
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

    /// <summary>The factor for the samples, parent groups included.</summary>
    public float Gain => own * Ducking * (within?.Gain ?? 1);

    private float Ducking
    {
        get
        {
            // If the real-time clock was reset since the call of Duck, more time seems to be left than was asked for. The
            // group then has its usual volume again.
            var left = (float)(duckedUntil - Clock.RealTime);
            return left > 0 && left <= duckSeconds ? MathF.Pow(10, -duckedBy * left / duckSeconds / 20) : 1;
        }
    }

    /// <summary>
    /// Lowers the group's volume immediately by a number of decibels and raises it again gradually, so that a more important
    /// sound is heard.
    /// </summary>
    public void Duck(float by, float seconds)
    {
        if (Ducking < MathF.Pow(10, -by / 20))
            return;
        duckedBy = by;
        duckSeconds = seconds;
        duckedUntil = Clock.RealTime + seconds;
    }
}
