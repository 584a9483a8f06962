namespace Ironvale.Engine.Animation;

/// <summary>
/// The position, rotation or scale of one bone in the course of a clip. A curve is sampled at equal intervals when the track is
/// made, so that playing it is cheap.
/// </summary>
internal sealed class ClipTrack
{
    private const float SamplesPerSecond = 30;

    private readonly Vector3[] vectors = [];
    private readonly Quaternion[] rotations = [];
    private readonly float rate;
    private readonly int lastStep;

    public ClipTrack(string bone, BoneChannels channel, ReadOnlySpan<(float Time, Vector3 Value)> keys, float length, bool loops)
    {
        Bone = bone;
        Channel = channel;
        var steps = Math.Max(1, (int)MathF.Ceiling(length * SamplesPerSecond));
        rate = steps / length;
        lastStep = steps - 1;
        var (x, y, z) = Curves(keys, length, loops);
        vectors = new Vector3[steps + 1];
        for (var i = 0; i <= steps; i++)
            vectors[i] = new Vector3(x.At(i / rate), y.At(i / rate), z.At(i / rate));
        if (channel == BoneChannels.Rotation)
            rotations = Array.ConvertAll(vectors, Rotations.FromEuler);
    }

    public ClipTrack(string bone, Vector3[] places, float length)
    {
        Bone = bone;
        Channel = BoneChannels.Position;
        vectors = places;
        rate = (places.Length - 1) / length;
        lastStep = places.Length - 2;
    }

    public ClipTrack(string bone, Quaternion[] turns, float length)
    {
        Bone = bone;
        Channel = BoneChannels.Rotation;
        rotations = turns;
        rate = (turns.Length - 1) / length;
        lastStep = turns.Length - 2;
    }

    public string Bone { get; }
    public BoneChannels Channel { get; }

    /// <param name="time">Seconds from the clip's start, at most its length.</param>
    /// <param name="pose">The pose to write to. Only this track's channel changes.</param>
    public void Sample(float time, ref BonePose pose)
    {
        var place = time * rate;
        var i = Math.Clamp((int)place, 0, lastStep);
        var t = Math.Clamp(place - i, 0, 1);
        switch (Channel)
        {
            case BoneChannels.Position:
                pose.Position = Vector3.Lerp(vectors[i], vectors[i + 1], t);
                break;
            case BoneChannels.Rotation:
                pose.Rotation = Quaternion.Lerp(rotations[i], rotations[i + 1], t);
                break;
            case BoneChannels.Scale:
                pose.Scale = Vector3.Lerp(vectors[i], vectors[i + 1], t);
                break;
        }
    }

    private static (Curve X, Curve Y, Curve Z) Curves(ReadOnlySpan<(float Time, Vector3 Value)> keys, float length, bool loops)
    {
        // A loop is smooth at its seam if the curve also contains the keys of the pass before and after. Keys at the very
        // start and the very end are the same moment. If their values differ, each pass continues from the end of the
        // last one, as a turning wheel does.
        var closed = loops && keys.Length > 1 && keys[0].Time <= 0 && keys[^1].Time >= length;
        var drift = closed ? keys[^1].Value - keys[0].Value : Vector3.Zero;
        var x = new List<CurveKey>();
        var y = new List<CurveKey>();
        var z = new List<CurveKey>();
        for (var pass = loops ? -1 : 0; pass <= (loops ? 1 : 0); pass++)
        {
            foreach (var (time, value) in closed ? keys[..^1] : keys)
            {
                x.Add(new CurveKey(time + pass * length, value.X + pass * drift.X));
                y.Add(new CurveKey(time + pass * length, value.Y + pass * drift.Y));
                z.Add(new CurveKey(time + pass * length, value.Z + pass * drift.Z));
            }
        }
        return (new Curve(x), new Curve(y), new Curve(z));
    }
}
