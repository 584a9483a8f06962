namespace Ironvale.Engine.Animation;

/// <summary>
/// A named state of a layer. It plays one clip, blends several by a parameter, turns bones on top of the current pose, or
/// does nothing.
/// </summary>
internal sealed class AnimationState(string name, string fullName, float speed, Movement[] movements)
{
    public string Name { get; } = name;

    public string FullName { get; } = fullName;

    /// <summary>The parameter by whose value a blend mixes its clips. Null for all other states.</summary>
    public AnimationParameter? Parameter { get; set; }

    public Lean[] Leans { get; set; } = [];

    public bool IsEmpty { get; } = movements.Length == 0;

    /// <summary>
    /// A clip can contain method calls. This is the clip whose calls are made: for a blend, the first one. Null if the state
    /// plays no clip.
    /// </summary>
    public Clip? Clip => movements.Length > 0 ? movements[0].Clip : null;

    /// <summary>Seconds that the state needs to play once.</summary>
    public float Length(Animator animator)
    {
        if (movements.Length == 0)
            return 1;
        var (from, to, share) = Choose(animator);
        return (from.Clip.Length + (to.Clip.Length - from.Clip.Length) * share) / speed;
    }

    /// <summary>Writes the state's pose over that of the layers before it.</summary>
    /// <param name="played">How many times the state has been played through.</param>
    /// <param name="animator">The animator whose parameters the state reads.</param>
    /// <param name="pose">The pose of all bones that the animator moves.</param>
    /// <param name="spare">A buffer of the same length, used for blending.</param>
    public void Pose(double played, Animator animator, Span<BonePose> pose, Span<BonePose> spare)
    {
        foreach (var lean in Leans)
            lean.Turn(animator, pose);
        if (movements.Length == 0)
            return;
        var (from, to, share) = Choose(animator);
        if (share > 0)
            pose.CopyTo(spare);
        from.Pose(played, pose);
        if (share <= 0)
            return;
        to.Pose(played, spare);
        for (var i = 0; i < pose.Length; i++)
            pose[i] = BonePose.Blend(pose[i], spare[i], share);
    }

    public override string ToString() => FullName;

    private (Movement From, Movement To, float Share) Choose(Animator animator)
    {
        if (Parameter is null || movements.Length == 1)
            return (movements[0], movements[0], 0);
        var value = animator.Followed(Parameter);
        var next = 1;
        while (next < movements.Length - 1 && movements[next].Value < value)
            next++;
        var from = movements[next - 1];
        var to = movements[next];
        return (from, to, Math.Clamp((value - from.Value) / (to.Value - from.Value), 0, 1));
    }
}

/// <summary>One clip of a state. In a blend it plays alone when the parameter is <paramref name="Value"/>.</summary>
internal sealed record Movement(float Value, Clip Clip, int[] BoneOfTrack)
{
    public void Pose(double played, Span<BonePose> pose)
    {
        var time = (float)(Clip.Loops ? played - Math.Floor(played) : Math.Min(played, 1)) * Clip.Length;
        for (var i = 0; i < BoneOfTrack.Length; i++)
        {
            if (BoneOfTrack[i] >= 0)
                Clip.Tracks[i].Sample(time, ref pose[BoneOfTrack[i]]);
        }
    }
}

/// <summary>Turns a bone in its parent's space, by the given angles times the parameter's value.</summary>
internal sealed record Lean(AnimationParameter Parameter, int Bone, Vector3 Degrees)
{
    public void Turn(Animator animator, Span<BonePose> pose)
    {
        var value = animator.Followed(Parameter);
        if (value != 0 && Bone >= 0)
            pose[Bone].Rotation = Rotations.FromEuler(Degrees * value) * pose[Bone].Rotation;
    }
}
