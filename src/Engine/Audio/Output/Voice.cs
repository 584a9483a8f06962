namespace Ironvale.Engine.Audio.Output;

/// <summary>
/// One clip on its way to the loudspeakers. The main thread steers it and the sound thread reads it, without a lock:
/// at worst a buffer mixes an old volume with a new one, and volumes slide anyway.
/// </summary>
internal sealed class Voice
{
    // Volumes slide over so many samples, and a stopped voice fades as fast: jumps would click.
    private const float SlideSamples = 400;

    private AudioClip clip = null!;
    private int take;
    private double position;
    private float step;
    private float left;
    private float right;
    private float targetLeft;
    private float targetRight;
    private float clearness;
    private float dullLeft;
    private float dullRight;
    private bool loops;
    private volatile bool isHalted;
    private volatile bool isStopping;
    private volatile bool isSteered;
    private volatile bool isReleased;

    /// <summary>Nothing more will be heard of it.</summary>
    public bool IsOver { get; private set; }

    public bool CanBeReused => isReleased && IsOver;

    public void Begin(AudioClip played, double seconds, bool loop)
    {
        clip = played;
        take = played.NextTake();
        position = seconds * played.Frequency;
        loops = loop;
        dullLeft = 0;
        dullRight = 0;
        isHalted = false;
        isStopping = false;
        isReleased = false;
        isSteered = false;
        IsOver = false;
    }

    /// <param name="leftGain">For the left ear.</param>
    /// <param name="rightGain">For the right ear.</param>
    /// <param name="pitch">The speed.</param>
    /// <param name="clear">1 leaves the treble; the smaller, the duller.</param>
    /// <param name="halted">Whether it waits where it is.</param>
    public void Set(float leftGain, float rightGain, float pitch, float clear, bool halted)
    {
        targetLeft = leftGain;
        targetRight = rightGain;
        step = pitch;
        clearness = clear;
        isHalted = halted;
        if (isSteered)
            return;
        left = halted ? 0 : leftGain;
        right = halted ? 0 : rightGain;
        isSteered = true;
    }

    /// <summary>Fades it out within a few milliseconds.</summary>
    public void Stop() => isStopping = true;

    /// <summary>The main thread steers it no more; what is left of it is still heard.</summary>
    public void Release() => isReleased = true;

    /// <summary>Adds what comes next to a buffer of left and right samples in turn.</summary>
    public void AddTo(Span<float> stereo)
    {
        var isSilenced = isHalted || isStopping;
        if (clip.Samples(take) is not { } samples || !isSteered || (isSilenced && left == 0 && right == 0))
        {
            IsOver |= isStopping;
            return;
        }
        var toLeft = isSilenced ? 0 : targetLeft;
        var toRight = isSilenced ? 0 : targetRight;
        var first = samples[0];
        var second = samples[^1];
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (position >= first.Length)
            {
                if (!loops)
                {
                    IsOver = true;
                    return;
                }
                position %= first.Length;
            }
            left = Slide(left, toLeft);
            right = Slide(right, toRight);
            var at = (int)position;
            var next = at + 1 < first.Length ? at + 1 : loops ? 0 : at;
            var part = (float)(position - at);
            dullLeft += (first[at] + (first[next] - first[at]) * part - dullLeft) * clearness;
            dullRight += (second[at] + (second[next] - second[at]) * part - dullRight) * clearness;
            stereo[i] += dullLeft * left;
            stereo[i + 1] += dullRight * right;
            position += step;
        }
    }

    private static float Slide(float from, float to) => Numbers.MoveTowards(from, to, 1 / SlideSamples);
}
