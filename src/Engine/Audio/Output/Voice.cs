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
    private double position;
    private float step;
    private float left;
    private float right;
    private float targetLeft;
    private float targetRight;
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
        position = seconds * played.Frequency;
        loops = loop;
        isHalted = isStopping = isReleased = isSteered = IsOver = false;
    }

    public void Set(float leftGain, float rightGain, float pitch, bool halted)
    {
        targetLeft = leftGain;
        targetRight = rightGain;
        step = pitch;
        isHalted = halted;
        if (isSteered)
            return;
        left = leftGain;
        right = rightGain;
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
        if (clip.Samples is not { } samples || !isSteered || (isSilenced && left == 0 && right == 0))
        {
            IsOver |= isStopping;
            return;
        }
        var (toLeft, toRight) = isSilenced ? (0, 0) : (targetLeft, targetRight);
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
            stereo[i] += (first[at] + (first[next] - first[at]) * part) * left;
            stereo[i + 1] += (second[at] + (second[next] - second[at]) * part) * right;
            position += step;
        }
    }

    private static float Slide(float from, float to) => Numbers.MoveTowards(from, to, 1 / SlideSamples);
}
