namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Runs a tree for its object once started, until the tree ends or somebody stops it. Switching the component or
/// the object off stops it as well; switching on again doesn't start it.
/// </summary>
public sealed partial class BehaviourTree : Component
{
    [Authored] private TreeAsset? asset;
    private TreeInstance? instance;

    /// <summary>Setting it stops the tree and gives it fresh tasks and variables.</summary>
    public TreeAsset? Asset
    {
        get => asset;
        set
        {
            Instance = null;
            asset = value;
        }
    }

    /// <summary>
    /// The tasks and variables in use. Setting one that was made or kept elsewhere stops the tree first;
    /// null takes it away, and the next use makes one from the <see cref="Asset"/>, if there is any.
    /// </summary>
    [NotAuthored]
    public TreeInstance? Instance
    {
        get => instance ??= asset?.Instantiate();
        set
        {
            Stop();
            instance = value;
            instance?.Sleep();
        }
    }

    public TreeStatus Status { get; private set; }

    /// <summary>
    /// Switches the component on and begins at the root with the next round of all trees; until then variables can
    /// still be written. A paused tree goes on instead. Does nothing on an inactive object or without a tree.
    /// </summary>
    public void Start()
    {
        Enabled = true;
        if (Status == TreeStatus.Inactive)
        {
            if (!IsRunning || Instance is null)
                return;
            TreeManager.Add(this);
        }
        Status = TreeStatus.Running;
    }

    /// <summary>Ends the running tasks inside the call.</summary>
    public void Stop()
    {
        if (Status == TreeStatus.Inactive)
            return;
        Status = TreeStatus.Inactive;
        TreeManager.Remove(this);
        instance!.Stop();
    }

    /// <summary>Keeps the running tasks as they are until <see cref="Resume"/> or <see cref="Start"/>.</summary>
    public void Pause()
    {
        if (Status == TreeStatus.Running)
            Status = TreeStatus.Paused;
    }

    /// <summary>Goes on after a pause. A tree that was stopped meanwhile stays so.</summary>
    public void Resume()
    {
        if (Status == TreeStatus.Paused)
            Status = TreeStatus.Running;
    }

    /// <summary>The first task of that class, or null.</summary>
    public T? FindTask<T>() where T : TreeTask => FindTasks<T>().FirstOrDefault();

    public IEnumerable<T> FindTasks<T>() where T : TreeTask => Instance?.Tasks.OfType<T>() ?? [];

    protected internal override void OnDisabled() => Stop();

    internal void Tick()
    {
        if (Status != TreeStatus.Running || instance!.Tick(this) is null or TaskResult.Running)
            return;
        Status = TreeStatus.Inactive;
        TreeManager.Remove(this);
    }
}
