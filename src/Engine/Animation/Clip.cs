namespace Ironvale.Engine.Animation;

/// <summary>
/// A movement of some bones, with calls at certain moments. Bones are named by their path below the animated object.
/// What keys leave out is filled in smoothly; a looped clip also passes smoothly from its end to its beginning.
/// </summary>
public sealed class Clip(string name, float length, bool loops = false)
{
    private readonly List<ClipTrack> tracks = [];
    private readonly List<ClipCall> calls = [];

    public string Name { get; } = name;

    /// <summary>Seconds.</summary>
    public float Length { get; } = length;

    public bool Loops { get; } = loops;

    internal IReadOnlyList<ClipTrack> Tracks => tracks;
    internal List<ClipCall> Calls => calls;

    /// <summary>Moves a bone in its parent's space.</summary>
    public Clip Move(string bone, params ReadOnlySpan<(float Time, Vector3 Position)> keys) =>
        Add(bone, BoneChannels.Position, keys);

    /// <summary>Turns a bone in its parent's space, by Euler angles.</summary>
    public Clip Turn(string bone, params ReadOnlySpan<(float Time, Vector3 Degrees)> keys) =>
        Add(bone, BoneChannels.Rotation, keys);

    /// <summary>
    /// Moves a bone through places at even distances in time, the first at the beginning and the last at the end.
    /// </summary>
    public Clip Move(string bone, params IReadOnlyList<Vector3> places)
    {
        tracks.Add(new ClipTrack(bone, [.. places], Length));
        return this;
    }

    /// <summary>
    /// Turns a bone through rotations at even distances in time, the first at the beginning and the last at the end.
    /// </summary>
    public Clip Turn(string bone, params IReadOnlyList<Quaternion> rotations)
    {
        tracks.Add(new ClipTrack(bone, [.. rotations], Length));
        return this;
    }

    public Clip Scale(string bone, params ReadOnlySpan<(float Time, Vector3 Scale)> keys) =>
        Add(bone, BoneChannels.Scale, keys);

    /// <summary>Calls the method of that name, without arguments, of the components beside the animator.</summary>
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
