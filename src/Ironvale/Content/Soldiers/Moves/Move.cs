using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Makes a clip out of a few postures, as one would direct an actor: "at half a second, the hand is at the brow". Each posture
/// begins as the one before it, and the way between them is smooth.
/// </summary>
/// <param name="name">The clip's.</param>
/// <param name="length">Seconds.</param>
/// <param name="loops">Whether the end leads back to the first posture.</param>
internal sealed class Move(string name, float length, bool loops = false)
{
    private const float SamplesPerSecond = 30;

    private readonly List<(float Time, Posture Posture)> keys = [];
    private readonly List<(float Time, string Method)> calls = [];
    private Habit? always;
    private bool fromGround;

    /// <summary>Hands are placed from the ground instead of from the chest: for leaning and crawling.</summary>
    public Move HandsOnGround()
    {
        fromGround = true;
        return this;
    }

    /// <summary>Changes every posture, also those between the given ones.</summary>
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

    /// <summary>Stands again as at an earlier key.</summary>
    public Move Again(float time, int key = 0)
    {
        keys.Add((time, keys[key].Posture));
        return this;
    }

    /// <summary>Calls a method of the components beside the animator.</summary>
    public Move Call(float time, string method)
    {
        calls.Add((time, method));
        return this;
    }

    /// <param name="bones">Those that the clip moves; none for all of them.</param>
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
