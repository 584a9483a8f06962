namespace Ironvale.Engine.Animation;

/// <summary>
/// What an animator can do: its states by name, each with a clip, and the ways between them. It is built once and shared.
/// The first state is the one that an animator begins with.
/// </summary>
public sealed class AnimationGraph(string name)
{
    private readonly List<AnimationState> states = [];
    private readonly List<StateChange> changes = [];
    private readonly List<string> bones = [];
    private readonly List<BoneChannels> channels = [];

    public string Name { get; } = name;

    internal IReadOnlyList<AnimationState> States => states;

    /// <summary>The paths of all bones that any state moves.</summary>
    internal IReadOnlyList<string> Bones => bones;

    /// <summary>For each bone what any state moves of it; the rest is left to others.</summary>
    internal IReadOnlyList<BoneChannels> Channels => channels;

    public AnimationGraph State(string state, Clip clip, float speed = 1)
    {
        states.Add(new AnimationState(state, clip, speed, [.. clip.Tracks.Select(BoneOf)]));
        return this;
    }

    /// <summary>Leads from one state to another, as soon as the condition holds. The first fitting way is taken.</summary>
    /// <param name="from">Null for every other state.</param>
    /// <param name="to">The state that plays from then on, from its beginning.</param>
    /// <param name="when">Reads the animator's parameters.</param>
    /// <param name="after">How often the old state must have been played through, such as 1 for once.</param>
    /// <param name="fade">Seconds in which the old pose flows into the new movement.</param>
    public AnimationGraph Change(string? from, string to, Func<Animator, bool>? when = null, float after = 0, float fade = 0.15f)
    {
        changes.Add(new StateChange(from is null ? null : Find(from), Find(to), when, after, fade));
        return this;
    }

    public override string ToString() => Name;

    internal AnimationState Find(string state) => states.Find(known => known.Name == state)
        ?? throw new ArgumentException($"The animation {Name} has no state \"{state}\". It has: {string.Join(", ", states)}.");

    internal StateChange? ChangeFrom(AnimationState state, double played, Animator animator)
    {
        foreach (var change in changes)
        {
            var leads = change.From == state || (change.From is null && change.To != state);
            if (leads && played >= change.After && (change.When?.Invoke(animator) ?? true))
                return change;
        }
        return null;
    }

    private int BoneOf(ClipTrack track)
    {
        var index = bones.IndexOf(track.Bone);
        if (index < 0)
        {
            index = bones.Count;
            bones.Add(track.Bone);
            channels.Add(BoneChannels.None);
        }
        channels[index] |= track.Channel;
        return index;
    }
}

/// <summary>A clip under the name by which animators play it.</summary>
internal sealed record AnimationState(string Name, Clip Clip, float Speed, int[] BoneOfTrack)
{
    /// <summary>Seconds that one pass takes.</summary>
    public float Length => Clip.Length / Speed;

    public override string ToString() => Name;
}

internal sealed record StateChange(AnimationState? From, AnimationState To, Func<Animator, bool>? When, float After, float Fade);
