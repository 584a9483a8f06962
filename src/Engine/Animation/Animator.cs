namespace Ironvale.Engine.Animation;

/// <summary>
/// Moves the bones below its object through the states of an animation graph, also without a window. Disabling the component
/// keeps state and parameters; deactivating its object resets both, unless the component was disabled before.
/// </summary>
/// <remarks>
/// In each frame the layers change state by the parameters, the bones take their pose, the clips' method calls are made, and
/// <see cref="Posed"/> and <see cref="Reaching"/> are raised. <see cref="Component.OnLateFrame"/> comes after all of that.
/// </remarks>
public sealed partial class Animator : Component
{
    private static readonly List<Animator> Running = [];
    private static readonly List<Animator> Round = [];

    private AnimationGraph? graph;
    private readonly Dictionary<string, BonePose> restingBones = [];
    private LayerPlayer[] players = [];
    private SceneObject?[] bones = [];
    private BonePose[] rest = [];
    private BonePose[] pose = [];
    private BonePose[] spare = [];

    static Animator() => GameLoop.Resetting += static () =>
    {
        Running.Clear();
        newcomers = 0;
    };

    /// <summary>What the animator plays. A new graph begins in its first states; the parameters keep their values.</summary>
    public AnimationGraph? Graph
    {
        get => graph;
        set
        {
            graph = value;
            players = [];
        }
    }

    /// <summary>The playing speed: 1 is the clips' own, 0 stops the animation.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// The name of the first layer's current state. After a parameter was set, the state changes only with the animator's next
    /// update.
    /// </summary>
    public string StateName => Players.Length > 0 ? players[0].State.Name : "";

    /// <summary>
    /// Raised in each frame after the bones were posed. It is also raised in frames in which a figure that no camera shows keeps
    /// its pose, because listeners move walking figures.
    /// </summary>
    public Signal Posed { get; } = new();

    private LayerPlayer[] Players => players.Length == 0 && graph is not null ? players = Bind(graph) : players;

    /// <summary>
    /// What a layer plays; layers are counted from 0. After a parameter was set, the state changes only with the animator's next
    /// update.
    /// </summary>
    public PlayingState StateOn(int layer)
    {
        if (layer >= Players.Length)
            return default;
        var player = players[layer];
        return new PlayingState(player.State.FullName, player.State.Length(this), (float)player.Played);
    }

    /// <summary>
    /// Starts a state immediately, <paramref name="from"/> being the share of its length to skip. A disabled animator starts it
    /// when it is enabled.
    /// </summary>
    public void Play(string state, float from = 0, float fade = 0, int layer = 0)
    {
        if (Players.Length > 0)
            players[layer].Play(graph!.Find(graph.Layers[layer], state), from, fade);
    }

    internal static void AnimateAll()
    {
        // A call made by one animator may enable or disable others, so the loop runs over a copy.
        Round.Clear();
        Round.AddRange(Running);
        foreach (var animator in Round)
        {
            if (animator.IsRunning)
                Guard.Call(animator, static a => a.Animate());
        }
    }

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        PoseAtOnce();
    }

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        if (Object.ActiveInTree)
            return;
        players = [];
        ForgetParameters();
    }

    private void Animate()
    {
        if (Players.Length == 0)
            return;
        var seconds = Clock.FrameTime * Speed;
        FollowParameters(seconds);
        var news = changed;
        changed = 0;
        foreach (var player in players)
            player.Advance(seconds, this, news);
        var isPosed = IsToBePosed();
        if (isPosed)
            Pose();
        MakeCalls();
        Posed.Raise();
        if (isPosed && IsRunning)
            Reach();
    }

    private void Pose()
    {
        rest.CopyTo(pose, 0);
        foreach (var player in players)
            player.Pose(this, pose, spare);
        for (var i = 0; i < bones.Length; i++)
        {
            if (bones[i].IsAlive())
                pose[i].ApplyTo(bones[i]!, graph!.Channels[i]);
        }
    }

    private LayerPlayer[] Bind(AnimationGraph to)
    {
        bones = [.. to.Bones.Select(FindBone)];
        // A bone that the current state doesn't move returns to the pose that it had before the first animation.
        rest = [.. to.Bones.Select(bone => restingBones[bone])];
        pose = [.. rest];
        spare = [.. rest];
        PoseAtOnce();
        return [.. to.Layers.Select(layer => new LayerPlayer(layer, pose.Length))];
    }

    private SceneObject? FindBone(string path)
    {
        var bone = Object.Find(path);
        if (bone is null)
            Log.Warning($"{Name} has no bone \"{path}\", which the animation {graph} wants to move.");
        restingBones.TryAdd(path, bone is null ? default : BonePose.Of(bone));
        return bone;
    }
}
