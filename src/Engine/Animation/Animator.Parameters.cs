namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    // Blends follow a changed parameter within about this time, so that a soldier who is told to run doesn't change pose
    // abruptly.
    private const float FollowSeconds = 0.08f;

    private float[] values = [];
    private float[] followed = [];
    private bool isFollowing;

    /// <summary>The bits of the parameters whose values have changed since the last frame.</summary>
    private ulong changed = ulong.MaxValue;

    /// <summary>
    /// The bits of the parameters that were read since this was last set to 0. It tells on which parameters a condition
    /// depends.
    /// </summary>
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

    /// <summary>The parameter's value; 0 until it is set.</summary>
    public float Number(string parameter)
    {
        var read = AnimationParameter.Of(parameter);
        Reads |= read.Bit;
        return read.Index < values.Length ? values[read.Index] : 0;
    }

    public int Whole(string parameter) => (int)Number(parameter);

    public bool Is(string parameter) => Number(parameter) != 0;

    /// <summary>The parameter's smoothed value. States that blend clips or lean bones use it.</summary>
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
