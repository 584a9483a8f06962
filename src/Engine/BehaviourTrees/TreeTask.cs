namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// One step of a behaviour tree. Its public fields are settings that the tree's asset fills; those of type
/// <see cref="Shared{T}"/> can follow a variable of the tree. From inside any hook it may stop its own tree,
/// or have its object destroyed or returned to a pool.
/// </summary>
public abstract class TreeTask
{
    private TreeInstance? instance;

    /// <summary>The tree that runs this task. Known from the wake-up on.</summary>
    public BehaviourTree Tree => instance?.Tree ?? throw new InvalidOperationException($"{GetType().Name} has not woken up yet.");

    /// <summary>The object whose tree this is.</summary>
    public SceneObject Object => Tree.Object;

    internal bool IsActive { get; private set; }

    /// <summary>Grows whenever the tree is stopped.</summary>
    private protected int StopCount => instance!.StopCount;

    /// <summary>Set when a hook paused the tree: then no other task starts before it resumes.</summary>
    private protected bool IsPaused => Tree.Status == TreeStatus.Paused;

    /// <summary>Once for each object that gets the tree, before the first tick: the place to look up components.</summary>
    protected internal virtual void OnWake() { }

    protected internal virtual void OnStart() { }

    /// <summary>Once per frame while the task runs, the first time right after its start.</summary>
    protected internal virtual TaskResult OnTick() => TaskResult.Success;

    /// <summary>After Success, Failure or an interruption.</summary>
    protected internal virtual void OnEnd() { }

    /// <summary>When a pool prepares the tree for its next user. The asset's settings are restored afterwards.</summary>
    protected internal virtual void OnReset() { }

    /// <summary>A question without consequences, which a watching parent may ask at any time.</summary>
    internal virtual bool IsCondition => false;

    internal void Join(TreeInstance to) => instance = to;

    /// <summary>
    /// Starts the task if need be and ticks it. Null when a hook stopped the tree, which may already belong to
    /// somebody else: callers return at once and touch nothing.
    /// </summary>
    internal TaskResult? Run()
    {
        var stops = StopCount;
        var result = TaskResult.Failure;
        try
        {
            if (!IsActive)
            {
                IsActive = true;
                OnStart();
            }
            if (StopCount != stops || Continue() is not { } answer)
                return null;
            result = answer;
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
        if (StopCount == stops && result != TaskResult.Running)
            End();
        return StopCount == stops ? result : null;
    }

    internal virtual TaskResult? Continue() => OnTick();

    internal virtual void End()
    {
        if (!IsActive)
            return;
        IsActive = false;
        Guard.Call(this, static task => task.OnEnd());
    }

    public override string ToString() => instance is null ? GetType().Name : $"{GetType().Name} in {instance}";
}
