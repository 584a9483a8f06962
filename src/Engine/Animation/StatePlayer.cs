namespace Ironvale.Engine.Animation;

/// <summary>Goes through the states of a graph for one animator and works out the pose, without touching the bones.</summary>
internal sealed class StatePlayer(AnimationGraph graph)
{
    private readonly BonePose[] fadeFrom = new BonePose[graph.Bones.Count];
    private float fadeLength;
    private float fadeTime;
    private bool isFresh = true;

    public AnimationState State { get; private set; } = graph.States[0];

    /// <summary>Passes played: 1.5 is the middle of the second one.</summary>
    public double Played { get; private set; }

    /// <summary>What the last step went through, for the calls on the way.</summary>
    public (Clip Clip, double From, double To) Passed { get; private set; }

    public void Play(AnimationState state, float from, float fade, ReadOnlySpan<BonePose> pose)
    {
        State = state;
        Played = from;
        fadeLength = fade;
        fadeTime = 0;
        isFresh = true;
        if (fade > 0)
            pose.CopyTo(fadeFrom);
    }

    /// <summary>A state that has just begun shows its beginning first, however long the frame was.</summary>
    public void Advance(float seconds, Animator animator, ReadOnlySpan<BonePose> pose)
    {
        if (isFresh)
            seconds = 0;
        var before = Played;
        Played += seconds / State.Length;
        Passed = (State.Clip, before, Played);
        fadeTime += seconds;
        if (graph.ChangeFrom(State, Played, animator) is { } change)
            Play(change.To, 0, change.Fade, pose);
        isFresh = false;
    }

    /// <summary>Writes over the resting pose that it is given.</summary>
    public void Pose(Span<BonePose> pose)
    {
        var clip = State.Clip;
        var time = (float)(clip.Loops ? Played - Math.Floor(Played) : Math.Min(Played, 1)) * clip.Length;
        for (var i = 0; i < clip.Tracks.Count; i++)
            clip.Tracks[i].Sample(time, ref pose[State.BoneOfTrack[i]]);
        if (fadeTime >= fadeLength)
            return;
        for (var i = 0; i < pose.Length; i++)
            pose[i] = BonePose.Blend(fadeFrom[i], pose[i], fadeTime / fadeLength);
    }
}
