using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Makes an animation clip from a few postures at given times. <see cref="At"/> starts with a copy of the previous posture, and
/// changes only what is given. Between the postures the movement is smooth.
/// </summary>
/// <param name="name">The name of the clip.</param>
/// <param name="length">The length of the clip in seconds.</param>
/// <param name="loops">Whether the movement returns from the end to the first posture.</param>
internal sealed class Move(string name, float length, bool loops = false)
{
    private const float SamplesPerSecond = 30;

    private readonly List<(float Time, Posture Posture)> keys = [];
    private readonly List<(float Time, string Method)> calls = [];
    private Habit? always;
    private bool fromGround;

    /// <summary>
    /// Measures the places of the hands from the ground instead of from the chest, for soldiers who stand up after a fall.
    /// </summary>
    public Move HandsOnGround()
    {
        fromGround = true;
        return this;
    }

    /// <summary>Changes every posture of the clip, also those between the given ones.</summary>
    public Move Always(Habit? habit)
    {
        always = habit;
        return this;
    }

    public Move At(float time, Change change)
    {
        var posture = keys.Count > 0 ? keys[^1].Posture : new Posture();
        change(ref posture);
        keys.Add((time, posture));
        return this;
    }

    /// <summary>Repeats an earlier posture, given by its index.</summary>
    public Move Again(float time, int key = 0)
    {
        keys.Add((time, keys[key].Posture));
        return this;
    }

    /// <summary>Calls a method of the components on the animator's own object at this time.</summary>
    public Move Call(float time, string method)
    {
        calls.Add((time, method));
        return this;
    }

    /// <param name="bones">The bones that the clip moves. Without any, it moves all of them.</param>
    public Clip Build(params IReadOnlyCollection<string> bones)
    {
        var steps = Math.Max(1, (int)MathF.Ceiling(length * SamplesPerSecond));
        var hips = new Vector3[steps + 1];
        var turns = SoldierBones.Places.Keys
            .Where(bone => bone != SoldierBones.Grip && (bones.Count == 0 || bones.Contains(bone)))
            .ToDictionary(static bone => bone, _ => new Quaternion[steps + 1]);
        var found = new Dictionary<string, Quaternion>();
        var curves = new PostureCurves(keys, length, loops);
        for (var i = 0; i <= steps; i++)
        {
            var posture = curves.At(i * length / steps);
            always?.Invoke(ref posture, (float)i / steps);
            Joints.Find(posture, fromGround, found);
            hips[i] = posture.Hips;
            foreach (var (bone, samples) in turns)
                samples[i] = found[bone];
        }
        var clip = new Clip(name, length, loops);
        if (turns.ContainsKey(SoldierBones.Hips))
            clip.Move(SoldierBones.Hips, hips);
        foreach (var (bone, samples) in turns)
            clip.Turn(bone, samples);
        foreach (var (time, method) in calls)
            clip.Call(time, method);
        return clip;
    }

    public delegate void Change(ref Posture posture);
}
