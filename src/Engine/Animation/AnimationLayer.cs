namespace Ironvale.Engine.Animation;

/// <summary>A set of states of which one plays at any time. The layer may be limited to some of the bones.</summary>
internal sealed class AnimationLayer(string name, IReadOnlyList<string> only)
{
    private readonly List<StateChange> changes = [];
    private readonly List<int> bones = [];

    public string Name { get; } = name;

    public List<AnimationState> States { get; } = [];

    /// <summary>The numbers of all bones that the layer's states move.</summary>
    public List<int> Bones => bones;

    public bool MayMove(string bone) =>
        only.Count == 0 || only.Any(top => bone == top || bone.StartsWith($"{top}/", StringComparison.Ordinal));

    public void Claim(int bone)
    {
        if (!bones.Contains(bone))
            bones.Add(bone);
    }

    public AnimationState Add(string state, float speed, Movement[] movements)
    {
        States.Add(new AnimationState(state, $"{Name}.{state}", speed, movements));
        return States[^1];
    }

    public void Add(StateChange change) => changes.Add(change);

    /// <param name="state">The state that plays.</param>
    /// <param name="played">How many times the state has been played through.</param>
    /// <param name="animator">The animator whose parameters the conditions read.</param>
    /// <param name="askAgain">
    /// The value of <paramref name="played"/> from which a further change becomes possible without a change of
    /// parameters.
    /// </param>
    public StateChange? ChangeFrom(AnimationState state, double played, Animator animator, out double askAgain)
    {
        askAgain = double.PositiveInfinity;
        foreach (var change in changes)
        {
            if (change.From != state && (change.From is not null || change.To == state))
                continue;
            if (played < change.After)
                askAgain = Math.Min(askAgain, change.After);
            else if (change.When?.Invoke(animator) ?? true)
                return change;
        }
        return null;
    }

    public override string ToString() => Name;
}

internal sealed record StateChange(AnimationState? From, AnimationState To, Func<Animator, bool>? When, float After, float Fade);
