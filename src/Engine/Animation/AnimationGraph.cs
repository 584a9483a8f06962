namespace Ironvale.Engine.Animation;

/// <summary>
/// What an animator can do: its layers, the states of each by name, and the ways between them. It is built once and shared.
/// The first state of a layer is the one that it begins with.
/// </summary>
/// <remarks>
/// All layers play at once, and each lays its movement over those before it. States and ways belong to the layer named last;
/// a graph that names none has just one.
/// </remarks>
public sealed class AnimationGraph(string name)
{
    private readonly List<AnimationLayer> layers = [];
    private readonly List<string> bones = [];
    private readonly List<BoneChannels> channels = [];
    private readonly List<AnimationParameter> followed = [];

    public string Name { get; } = name;

    internal IReadOnlyList<AnimationLayer> Layers => layers;

    /// <summary>The paths of all bones that any state moves.</summary>
    internal IReadOnlyList<string> Bones => bones;

    /// <summary>For each bone what any state moves of it; the rest is left to others.</summary>
    internal IReadOnlyList<BoneChannels> Channels => channels;

    /// <summary>The parameters that movements follow smoothly.</summary>
    internal List<AnimationParameter> Followed => followed;

    private AnimationLayer Last => layers.Count > 0 ? layers[^1] : Begin("Base", []);

    /// <summary>Begins the next layer.</summary>
    /// <param name="layer">Its name; states are known as "Layer.State" too.</param>
    /// <param name="only">The paths of bones that it may move, with all below them; none for the whole body.</param>
    public AnimationGraph Layer(string layer, params IReadOnlyList<string> only)
    {
        Begin(layer, only);
        return this;
    }

    /// <param name="state">Its name.</param>
    /// <param name="clip">Null for a state that leaves the body to the layers before it.</param>
    /// <param name="speed">1 is the clip's own speed.</param>
    public AnimationGraph State(string state, Clip? clip = null, float speed = 1)
    {
        Last.Add(state, speed, clip is null ? [] : [new Movement(0, clip, BonesOf(clip))]);
        return this;
    }

    /// <summary>
    /// A state between several clips, by the value that a parameter has: at each given value one clip plays alone. All keep
    /// step, so a blend of walking and running never stumbles.
    /// </summary>
    public AnimationGraph Blend(string state, string parameter, params IReadOnlyList<(float Value, Clip Clip)> clips)
    {
        Last.Add(state, 1, [.. clips.OrderBy(clip => clip.Value)
            .Select(clip => new Movement(clip.Value, clip.Clip, BonesOf(clip.Clip)))])
            .Parameter = Follow(parameter);
        return this;
    }

    /// <summary>
    /// A state that turns bones further than the layers before it have done: by so many degrees for each whole of a parameter.
    /// </summary>
    public AnimationGraph Lean(string state, params IReadOnlyList<(string Parameter, string Bone, Vector3 Degrees)> turns)
    {
        Last.Add(state, 1, []).Leans =
            [.. turns.Select(turn => new Lean(Follow(turn.Parameter), BoneOf(turn.Bone, BoneChannels.Rotation), turn.Degrees))];
        return this;
    }

    /// <summary>Leads from one state to another, as soon as the condition holds. The first fitting way is taken.</summary>
    /// <param name="from">Null for every other state of the layer.</param>
    /// <param name="to">The state that plays from then on, from its beginning.</param>
    /// <param name="when">Reads the animator's parameters and nothing else: it is only asked again after one of them has
    /// changed.</param>
    /// <param name="after">How often the old state must have been played through, such as 1 for once.</param>
    /// <param name="fade">Seconds in which the old pose flows into the new movement.</param>
    public AnimationGraph Change(string? from, string to, Func<Animator, bool>? when = null, float after = 0, float fade = 0.15f)
    {
        Last.Add(new StateChange(from is null ? null : Find(Last, from), Find(Last, to), when, after, fade));
        return this;
    }

    public override string ToString() => Name;

    internal AnimationState Find(AnimationLayer layer, string state)
    {
        if (layer.States.Find(known => known.Name == state) is { } found)
            return found;
        var known = string.Join(", ", layer.States.Select(static known => known.Name));
        throw new ArgumentException($"The animation {Name} has no state \"{state}\" on layer {layer}. It has: {known}.");
    }

    private AnimationLayer Begin(string layer, IReadOnlyList<string> only)
    {
        layers.Add(new AnimationLayer(layer, only));
        return layers[^1];
    }

    private AnimationParameter Follow(string name)
    {
        var parameter = AnimationParameter.Of(name);
        if (!followed.Contains(parameter))
            followed.Add(parameter);
        return parameter;
    }

    private int[] BonesOf(Clip clip) => [.. clip.Tracks.Select(track => BoneOf(track.Bone, track.Channel))];

    /// <summary>The bone's number, or -1 for one that the layer may not move.</summary>
    private int BoneOf(string bone, BoneChannels channel)
    {
        if (!Last.MayMove(bone))
            return -1;
        var index = bones.IndexOf(bone);
        if (index < 0)
        {
            index = bones.Count;
            bones.Add(bone);
            channels.Add(BoneChannels.None);
        }
        channels[index] |= channel;
        Last.Claim(index);
        return index;
    }
}
