namespace Ironvale.Engine.Animation;

/// <summary>
/// What a layer does under a name: clips between which a parameter chooses, further turns of some bones, or nothing.
/// </summary>
internal sealed class AnimationState(string name, string fullName, float speed, Movement[] movements)
{
    public string Name { get; } = name;

    public string FullName { get; } = fullName;

    /// <summary>What chooses between the movements; they stand in the order of its values.</summary>
    public AnimationParameter? Parameter { get; set; }

    public Lean[] Leans { get; set; } = [];

    public bool IsEmpty { get; } = movements.Length == 0;

    /// <summary>The calls of a blend are those of its first clip.</summary>
    public Clip? Clip => movements.Length > 0 ? movements[0].Clip : null;

    /// <summary>Seconds that one pass takes.</summary>
    public float Length(Animator animator)
    {
        if (movements.Length == 0)
            return 1;
        var (from, to, share) = Choose(animator);
        return (from.Clip.Length + (to.Clip.Length - from.Clip.Length) * share) / speed;
    }

    /// <summary>Writes over the pose of the layers before it.</summary>
    /// <param name="played">Passes.</param>
    /// <param name="animator">Whose parameters count.</param>
    /// <param name="pose">All bones of the graph.</param>
    /// <param name="spare">As many, for a blend to work with.</param>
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

/// <summary>A clip that plays alone at one value of its state's parameter.</summary>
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

/// <summary>Turns a bone by so many degrees for each whole of a parameter, as seen from the bone's parent.</summary>
internal sealed record Lean(AnimationParameter Parameter, int Bone, Vector3 Degrees)
{
    public void Turn(Animator animator, Span<BonePose> pose)
    {
        var value = animator.Followed(Parameter);
        if (value != 0 && Bone >= 0)
            pose[Bone].Rotation = Rotations.FromEuler(Degrees * value) * pose[Bone].Rotation;
    }
}
