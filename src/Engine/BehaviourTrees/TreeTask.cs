namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// One step of a behaviour tree. Its public fields are settings that the asset, the tree's definition, fills; those of type
/// <see cref="Shared{T}"/> can be set to a variable. Any of the hooks, such as <see cref="OnStart"/>, may stop the tree, destroy
/// the object or return it to a pool.
/// </summary>
public abstract class TreeTask
{
    private TreeInstance? instance;

    /// <summary>The tree that runs this task. It is known from <see cref="OnWake"/> on.</summary>
    public BehaviourTree Tree => instance?.Tree ?? throw new InvalidOperationException($"{GetType().Name} has not woken up yet.");

    /// <summary>The object that has the tree.</summary>
    public SceneObject Object => Tree.Object;

    internal bool IsActive { get; private set; }

    /// <summary>
    /// How many times the tree has been stopped. If the number has changed after a call of a hook, the hook has stopped the tree.
    /// </summary>
    private protected int StopCount => instance!.StopCount;

    /// <summary>Whether a hook has paused the tree. No other task starts until it resumes.</summary>
    private protected bool IsPaused => Tree.Status == TreeStatus.Paused;

    /// <summary>
    /// Called before the tree's first tick for an object, and again after each reset of the tree. Look up components here.
    /// </summary>
    protected internal virtual void OnWake() { }

    protected internal virtual void OnStart() { }

    /// <summary>Called once per frame while the task runs, the first time right after <see cref="OnStart"/>.</summary>
    protected internal virtual TaskResult OnTick() => TaskResult.Success;

    /// <summary>Called after Success, Failure or an interruption.</summary>
    protected internal virtual void OnEnd() { }

    /// <summary>Called when the tree is reset for its next use. The asset's settings are restored afterwards.</summary>
    protected internal virtual void OnReset() { }

    /// <summary>
    /// Whether the task only answers a question, without side effects, so that a parent may test it again while another task
    /// runs.
    /// </summary>
    internal virtual bool IsCondition => false;

    internal void Join(TreeInstance to) => instance = to;

    /// <summary>
    /// Starts the task if it isn't running, and ticks it. Null when a hook stopped the tree. The tree may then already run for
    /// another object, so callers must return immediately.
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
