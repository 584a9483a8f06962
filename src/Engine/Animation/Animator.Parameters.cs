namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    // Movements follow a parameter within a few frames, so that a soldier told to run doesn't change his pose at once.
    private const float FollowSeconds = 0.08f;

    private float[] values = [];
    private float[] followed = [];
    private bool isFollowing;

    /// <summary>The parameters that were written since the last frame.</summary>
    private ulong changed = ulong.MaxValue;

    /// <summary>Those that were read since somebody set this to 0.</summary>
    internal ulong Reads { get; set; }

    public void Set(string parameter, float value)
    {
        var written = AnimationParameter.Of(parameter);
        MakeRoom(written.Index);
        if (values[written.Index] == value)
            return;
        values[written.Index] = value;
        changed |= written.Bit;
    }

    public void Set(string parameter, int value) => Set(parameter, (float)value);

    public void Set(string parameter, bool value) => Set(parameter, value ? 1f : 0);

    /// <summary>0 until it is set.</summary>
    public float Number(string parameter)
    {
        var read = AnimationParameter.Of(parameter);
        Reads |= read.Bit;
        return read.Index < values.Length ? values[read.Index] : 0;
    }

    public int Whole(string parameter) => (int)Number(parameter);

    public bool Is(string parameter) => Number(parameter) != 0;

    /// <summary>The value by which a movement goes: it glides after the one that was set.</summary>
    internal float Followed(AnimationParameter parameter) => parameter.Index < followed.Length ? followed[parameter.Index] : 0;

    private void FollowParameters(float seconds)
    {
        var share = isFollowing ? MathF.Min(1, seconds / FollowSeconds) : 1;
        isFollowing = true;
        foreach (var parameter in graph!.Followed)
        {
            MakeRoom(parameter.Index);
            ref var value = ref followed[parameter.Index];
            value += (values[parameter.Index] - value) * share;
        }
    }

    private void ForgetParameters()
    {
        Array.Clear(values);
        changed = ulong.MaxValue;
        isFollowing = false;
    }

    private void MakeRoom(int index)
    {
        if (index < values.Length)
            return;
        Array.Resize(ref values, AnimationParameter.Count);
        Array.Resize(ref followed, AnimationParameter.Count);
    }
}
