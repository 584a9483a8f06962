namespace Ironvale.Engine.Audio.Output;

/// <summary>
/// Mixes one playing clip into the output. The main thread sets the volumes and the sound thread reads them, without a
/// lock: at worst one buffer combines an old volume with a new one, which can't be heard because volumes change
/// gradually.
/// </summary>
internal sealed class Voice
{
    // A change of volume from 0 to 1 takes this many samples, since a jump would click. A stopped voice fades out at the same
    // rate.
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
    private volatile bool loops;
    private volatile bool isHalted;
    private volatile bool isStopping;
    private volatile bool isSteered;
    private volatile bool isReleased;

    /// <summary>Whether the clip has ended or has faded out.</summary>
    public bool IsOver { get; private set; }

    public bool CanBeReused => isReleased && IsOver;

    public void Begin(AudioClip played, double seconds)
    {
        clip = played;
        take = played.NextTake();
        position = seconds * played.Frequency;
        dullLeft = 0;
        dullRight = 0;
        isHalted = false;
        isStopping = false;
        isReleased = false;
        isSteered = false;
        IsOver = false;
    }

    /// <param name="leftGain">The volume for the left ear.</param>
    /// <param name="rightGain">The volume for the right ear.</param>
    /// <param name="pitch">The playing speed.</param>
    /// <param name="clear">1 keeps the high frequencies; smaller values remove more of them.</param>
    /// <param name="halted">Whether the voice is paused.</param>
    /// <param name="loop">Whether the clip begins again when it ends.</param>
    public void Set(float leftGain, float rightGain, float pitch, float clear, bool halted, bool loop)
    {
        targetLeft = leftGain;
        targetRight = rightGain;
        step = pitch;
        clearness = clear;
        isHalted = halted;
        loops = loop;
        if (isSteered)
            return;
        left = halted ? 0 : leftGain;
        right = halted ? 0 : rightGain;
        isSteered = true;
    }

    /// <summary>Fades the voice out within a few milliseconds.</summary>
    public void Stop() => isStopping = true;

    /// <summary>
    /// Called when the main thread no longer controls the voice. The voice plays to its end and is then reused.
    /// </summary>
    public void Release() => isReleased = true;

    /// <summary>Adds the next samples to a buffer in which left and right alternate.</summary>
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
