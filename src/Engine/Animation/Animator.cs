namespace Ironvale.Engine.Animation;

/// <summary>
/// Moves the bones below its object through the states of a graph, seen or unseen. Switched off, it leaves the bones
/// to others and keeps its state; when its object is deactivated it forgets state and parameters.
/// </summary>
/// <remarks>
/// Its work in a frame: the layers go on by the parameters, the bones take their pose, the calls of the clips are made, then
/// <see cref="Posed"/> and <see cref="Reaching"/> are raised. The late frame hooks come after all of it.
/// </remarks>
public sealed partial class Animator : Component
{
    private static readonly List<Animator> Running = [];
    private static readonly List<Animator> Round = [];

    [Authored] private AnimationGraph? graph;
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

    /// <summary>Another graph begins in its first states; the parameters keep their values.</summary>
    public AnimationGraph? Graph
    {
        get => graph;
        set
        {
            graph = value;
            players = [];
        }
    }

    /// <summary>1 is the clips' own speed, 0 stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The current state's name on the first layer; a change that was asked for shows here one frame later.</summary>
    public string StateName => Players.Length > 0 ? players[0].State.Name : "";

    /// <summary>Seconds that one pass of the first layer's current state takes.</summary>
    public float StateLength => StateOn(0).Length;

    /// <summary>How often the first layer's current state has been played through, so 0.5 is its middle.</summary>
    public float StatePlayed => StateOn(0).Played;

    /// <summary>Raised each frame when the bones stand in their new pose: the moment to move the body along.</summary>
    public Signal Posed { get; } = new();

    private LayerPlayer[] Players => players.Length == 0 && graph is not null ? players = Bind(graph) : players;

    /// <summary>What plays on a layer, counted from 0; a change that was asked for shows here one frame later.</summary>
    public PlayingState StateOn(int layer)
    {
        if (layer >= Players.Length)
            return default;
        var player = players[layer];
        return new PlayingState(player.State.FullName, player.State.Length(this), (float)player.Played);
    }

    /// <summary>
    /// Plays a state at once, from a share of its length on. An animator that is switched off will begin with it.
    /// </summary>
    public void Play(string state, float from = 0, float fade = 0, int layer = 0)
    {
        if (Players.Length > 0)
            players[layer].Play(graph!.Find(graph.Layers[layer], state), from, fade);
    }

    internal static void AnimateAll()
    {
        // The calls of one animator may switch others on and off.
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
        // What a state doesn't move returns to where it was before the first animation.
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
