namespace Ironvale.Engine.Animation;

/// <summary>
/// What an animator can play: layers, the named states of each layer, and the changes that lead from one state to
/// another. A graph is built once and shared. Each layer begins in its first state.
/// </summary>
/// <remarks>
/// All layers play at the same time; each writes over the pose of the layers before it. <see cref="State"/>, <see cref="Blend"/>,
/// <see cref="Lean"/> and <see cref="Change"/> add to the layer that was named last. If none was, the graph gets a single layer.
/// </remarks>
public sealed class AnimationGraph(string name)
{
    private readonly List<AnimationLayer> layers = [];
    private readonly List<string> bones = [];
    private readonly List<BoneChannels> channels = [];
    private readonly List<AnimationParameter> followed = [];

    public string Name { get; } = name;

    internal IReadOnlyList<AnimationLayer> Layers => layers;

    /// <summary>The paths of all bones that any state of the graph moves.</summary>
    internal IReadOnlyList<string> Bones => bones;

    /// <summary>Which channels of each bone the graph's states move; the animator leaves the other channels alone.</summary>
    internal IReadOnlyList<BoneChannels> Channels => channels;

    /// <summary>The parameters that blends and leans read. Their changes are smoothed over a few frames.</summary>
    internal List<AnimationParameter> Followed => followed;

    private AnimationLayer Last => layers.Count > 0 ? layers[^1] : Begin("Base", []);

    /// <summary>Adds a layer; the calls that follow add to it.</summary>
    /// <param name="layer">The layer's name. A state's full name is "Layer.State".</param>
    /// <param name="only">
    /// Paths of the bones that the layer may move, together with all bones below them. Empty for the whole body.
    /// </param>
    public AnimationGraph Layer(string layer, params IReadOnlyList<string> only)
    {
        Begin(layer, only);
        return this;
    }

    /// <param name="state">The state's name.</param>
    /// <param name="clip">What the state plays. Null for a state that keeps the pose of the layers before it.</param>
    /// <param name="speed">The playing speed; 1 is the clip's own.</param>
    public AnimationGraph State(string state, Clip? clip = null, float speed = 1)
    {
        Last.Add(state, speed, clip is null ? [] : [new Movement(0, clip, BonesOf(clip))]);
        return this;
    }

    /// <summary>
    /// Adds a state that mixes several clips by the value of a parameter. Each clip plays alone at the value given with
    /// it. All clips play in step, so that feet match while walking turns into running.
    /// </summary>
    public AnimationGraph Blend(string state, string parameter, params IReadOnlyList<(float Value, Clip Clip)> clips)
    {
        Last.Add(state, 1, [.. clips.OrderBy(clip => clip.Value)
            .Select(clip => new Movement(clip.Value, clip.Clip, BonesOf(clip.Clip)))])
            .Parameter = Follow(parameter);
        return this;
    }

    /// <summary>
    /// Adds a state that turns bones on top of the pose of the layers before it: by the given angles, times the
    /// parameter's value.
    /// </summary>
    public AnimationGraph Lean(string state, params IReadOnlyList<(string Parameter, string Bone, Vector3 Degrees)> turns)
    {
        Last.Add(state, 1, []).Leans =
            [.. turns.Select(turn => new Lean(Follow(turn.Parameter), BoneOf(turn.Bone, BoneChannels.Rotation), turn.Degrees))];
        return this;
    }

    /// <summary>
    /// Lets the layer change from one state to another as soon as the condition holds. Where several changes are
    /// possible, the one added first is taken.
    /// </summary>
    /// <param name="from">Null for every other state of the layer.</param>
    /// <param name="to">The state to change to. It plays from its beginning.</param>
    /// <param name="when">
    /// The condition. It may read nothing but the animator's parameters, since it is evaluated again only when one of
    /// them has changed.
    /// </param>
    /// <param name="after">
    /// How many times the old state must have played through before the change is possible, such as 1 for once.
    /// </param>
    /// <param name="fade">Seconds in which the old pose blends into the new one.</param>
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

    /// <summary>The bone's number in the graph, or -1 for a bone that the current layer may not move.</summary>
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
