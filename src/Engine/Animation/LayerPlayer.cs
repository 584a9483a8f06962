namespace Ironvale.Engine.Animation;

/// <summary>Goes through the states of one layer for one animator and works out its pose, without touching the bones.</summary>
internal sealed class LayerPlayer(AnimationLayer layer, int bones)
{
    // The layer's last pose, and the one out of which it flows. Made when a state first moves something:
    // most layers of most soldiers never do.
    private BonePose[] shown = [];
    private BonePose[] fadeFrom = [];
    private float fadeLength;
    private float fadeTime;
    private bool fadesFromBelow;
    private bool isFresh = true;
    private bool isToBeAsked = true;
    private ulong asked;
    private double askAgain;

    public AnimationState State { get; private set; } = layer.States[0];

    /// <summary>Passes played: 1.5 is the middle of the second one.</summary>
    public double Played { get; private set; }

    /// <summary>What the last step went through, for the calls on the way.</summary>
    public (Clip? Clip, double From, double To) Passed { get; private set; }

    private bool IsFading => fadeTime < fadeLength;

    private bool IsStill => State.IsEmpty && State.Leans.Length == 0;

    public void Play(AnimationState state, float from, float fade)
    {
        fadesFromBelow = IsStill && (!IsFading || shown.Length == 0);
        // What was never seen needs no way out of it.
        fadeLength = fadesFromBelow || shown.Length > 0 ? fade : 0;
        if (!fadesFromBelow)
            (shown, fadeFrom) = (fadeFrom, shown);
        fadeTime = 0;
        State = state;
        Played = from;
        isFresh = true;
        isToBeAsked = true;
    }

    /// <summary>A state that has just begun shows its beginning first, however long the frame was.</summary>
    public void Advance(float seconds, Animator animator, ulong changed)
    {
        if (isFresh)
            seconds = 0;
        var before = Played;
        Played += seconds / State.Length(animator);
        Passed = (State.Clip, before, Played);
        fadeTime += seconds;
        if (isToBeAsked || (changed & asked) != 0 || Played >= askAgain)
            Ask(animator);
        isFresh = false;
    }

    /// <summary>Writes over the pose of the layers before it.</summary>
    public void Pose(Animator animator, Span<BonePose> pose, Span<BonePose> spare)
    {
        if (IsStill && !IsFading)
            return;
        if (shown.Length == 0)
            shown = new BonePose[bones];
        if (IsFading && fadesFromBelow)
        {
            if (fadeFrom.Length == 0)
                fadeFrom = new BonePose[bones];
            pose.CopyTo(fadeFrom);
        }
        State.Pose(Played, animator, pose, spare);
        if (IsFading)
        {
            // Softly at both ends.
            var share = fadeTime / fadeLength;
            share *= share * (3 - 2 * share);
            foreach (var bone in layer.Bones)
                pose[bone] = BonePose.Blend(fadeFrom[bone], pose[bone], share);
        }
        pose.CopyTo(shown);
    }

    private void Ask(Animator animator)
    {
        animator.Reads = 0;
        var change = layer.ChangeFrom(State, Played, animator, out askAgain);
        asked = animator.Reads;
        isToBeAsked = false;
        if (change is not null)
            Play(change.To, 0, change.Fade);
    }
}
