namespace Ironvale.Engine.Animation;

/// <summary>
/// A movement of some bones, with method calls at certain times. Bones are named by their path below the animated object.
/// Values between the keys are interpolated smoothly, in a looped clip also from the end to the beginning.
/// </summary>
public sealed class Clip(string name, float length, bool loops = false)
{
    private readonly List<ClipTrack> tracks = [];
    private readonly List<ClipCall> calls = [];

    public string Name { get; } = name;

    /// <summary>The length in seconds.</summary>
    public float Length { get; } = length;

    public bool Loops { get; } = loops;

    internal IReadOnlyList<ClipTrack> Tracks => tracks;
    internal List<ClipCall> Calls => calls;

    /// <summary>Moves a bone in its parent's space, through the given keys.</summary>
    public Clip Move(string bone, params ReadOnlySpan<(float Time, Vector3 Position)> keys) =>
        Add(bone, BoneChannels.Position, keys);

    /// <summary>Turns a bone in its parent's space, through Euler angles.</summary>
    public Clip Turn(string bone, params ReadOnlySpan<(float Time, Vector3 Degrees)> keys) =>
        Add(bone, BoneChannels.Rotation, keys);

    /// <summary>
    /// Moves a bone through positions at equal intervals; the first is at the clip's start, the last at its end.
    /// </summary>
    public Clip Move(string bone, params IReadOnlyList<Vector3> places)
    {
        tracks.Add(new ClipTrack(bone, [.. places], Length));
        return this;
    }

    /// <summary>
    /// Turns a bone through rotations at equal intervals; the first is at the clip's start, the last at its end.
    /// </summary>
    public Clip Turn(string bone, params IReadOnlyList<Quaternion> rotations)
    {
        tracks.Add(new ClipTrack(bone, [.. rotations], Length));
        return this;
    }

    public Clip Scale(string bone, params ReadOnlySpan<(float Time, Vector3 Scale)> keys) =>
        Add(bone, BoneChannels.Scale, keys);

    /// <summary>
    /// Calls the method of that name, which takes no arguments, on the components of the animator's object.
    /// </summary>
    public Clip Call(float time, string method)
    {
        calls.Add(new ClipCall(time, method));
        return this;
    }

    public override string ToString() => Name;

    private Clip Add(string bone, BoneChannels channel, ReadOnlySpan<(float Time, Vector3 Value)> keys)
    {
        tracks.Add(new ClipTrack(bone, channel, keys, Length, Loops));
        return this;
    }
}

internal readonly record struct ClipCall(float Time, string Method);
