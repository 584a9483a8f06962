namespace Ironvale.Engine.Animation;

/// <summary>
/// Plays one layer for one animator: it changes between the layer's states and computes the pose, without moving the
/// bones.
/// </summary>
internal sealed class LayerPlayer(AnimationLayer layer, int bones)
{
    // The layer's last pose, and the pose from which it is fading. Both are allocated only when they are needed, since most
    // layers never move a bone.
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

    /// <summary>How many times the state has been played through; 1.5 is the middle of the second time.</summary>
    public double Played { get; private set; }

    /// <summary>
    /// The part of the clip that the last frame played, in passes of the clip. The animator makes the method calls that the clip
    /// contains in this part.
    /// </summary>
    public (Clip? Clip, double From, double To) Passed { get; private set; }

    private bool IsFading => fadeTime < fadeLength;

    private bool IsStill => State.IsEmpty && State.Leans.Length == 0;

    public void Play(AnimationState state, float from, float fade)
    {
        fadesFromBelow = IsStill && (!IsFading || shown.Length == 0);
        // Without an earlier pose of this layer there is nothing to fade from.
        fadeLength = fadesFromBelow || shown.Length > 0 ? fade : 0;
        if (!fadesFromBelow)
            (shown, fadeFrom) = (fadeFrom, shown);
        fadeTime = 0;
        State = state;
        Played = from;
        isFresh = true;
        isToBeAsked = true;
    }

    /// <summary>Advances the state. A state that has just begun shows its first pose, however long the frame was.</summary>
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

    /// <summary>Writes the layer's pose over that of the layers before it.</summary>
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
            // Eases in and out.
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
