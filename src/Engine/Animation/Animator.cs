namespace Ironvale.Engine.Animation;

/// <summary>
/// Moves the bones below its object through the states of a graph, seen or unseen. Switched off, it leaves the bones
/// to others and keeps its state; when its object is deactivated it forgets state and parameters.
/// </summary>
public sealed partial class Animator : Component
{
    private static readonly List<Animator> Running = [];
    private static readonly List<Animator> Round = [];

    [Authored] private AnimationGraph? graph;
    private readonly Dictionary<string, BonePose> restingBones = [];
    private StatePlayer? player;
    private SceneObject?[] bones = [];
    private BonePose[] rest = [];
    private BonePose[] pose = [];

    static Animator() => GameLoop.Resetting += Running.Clear;

    /// <summary>Another graph begins in its first state; the parameters keep their values.</summary>
    public AnimationGraph? Graph
    {
        get => graph;
        set
        {
            graph = value;
            player = null;
        }
    }

    /// <summary>1 is the clips' own speed, 0 stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The current state's name; a change that was asked for shows here one frame later.</summary>
    public string StateName => Player?.State.Name ?? "";

    /// <summary>Seconds that one pass of the current state takes.</summary>
    public float StateLength => Player?.State.Length ?? 0;

    /// <summary>How often the current state has been played through, so 0.5 is its middle.</summary>
    public float StatePlayed => (float)(Player?.Played ?? 0);

    /// <summary>Raised each frame when the bones stand in their new pose: the moment to move the body along.</summary>
    public Signal Posed { get; } = new();

    private StatePlayer? Player => player ??= graph is null ? null : Bind(graph);

    /// <summary>Plays a state at once, from a share of its length on.</summary>
    public void Play(string state, float from = 0, float fade = 0)
    {
        if (Player is { } playing)
            playing.Play(graph!.Find(state), from, fade, pose);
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

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        if (Object.ActiveInTree)
            return;
        player = null;
        parameters.Clear();
    }

    private void Animate()
    {
        if (Player is not { } playing)
            return;
        playing.Advance(Clock.FrameTime * Speed, this, pose);
        rest.CopyTo(pose, 0);
        playing.Pose(pose);
        for (var i = 0; i < bones.Length; i++)
        {
            if (bones[i].IsAlive())
                pose[i].ApplyTo(bones[i]!, graph!.Channels[i]);
        }
        MakeCalls(playing.Passed);
        Posed.Raise();
    }

    private StatePlayer Bind(AnimationGraph to)
    {
        bones = [.. to.Bones.Select(FindBone)];
        // What a state doesn't move returns to where it was before the first animation.
        rest = [.. to.Bones.Select(bone => restingBones[bone])];
        pose = [.. rest];
        return new StatePlayer(to);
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
