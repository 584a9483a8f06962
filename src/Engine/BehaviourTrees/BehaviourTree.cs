namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Runs a behaviour tree for its object, from <see cref="Start"/> until the tree ends or is stopped. Disabling the component or
/// deactivating the object also stops the tree; enabling or activating doesn't start it again.
/// </summary>
public sealed partial class BehaviourTree : Component
{
    private TreeAsset? asset;
    private TreeInstance? instance;

    /// <summary>What the tree runs. Setting it stops the tree and creates new tasks and variables.</summary>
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
    /// The tasks and variables in use. Setting it stops the tree. After null, the next use creates an instance from
    /// <see cref="Asset"/>, if there is one.
    /// </summary>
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
    /// Enables the component. If its object is active and there is a tree, the tree begins at its root when all trees are next
    /// ticked; until then variables can still be set. A paused tree resumes instead.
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

    /// <summary>Stops the tree. Its running tasks end before the call returns.</summary>
    public void Stop()
    {
        if (Status == TreeStatus.Inactive)
            return;
        Status = TreeStatus.Inactive;
        TreeManager.Remove(this);
        instance!.Stop();
    }

    /// <summary>Leaves the running tasks as they are until <see cref="Resume"/> or <see cref="Start"/>.</summary>
    public void Pause()
    {
        if (Status == TreeStatus.Running)
            Status = TreeStatus.Paused;
    }

    /// <summary>Continues a paused tree. A stopped tree stays stopped.</summary>
    public void Resume()
    {
        if (Status == TreeStatus.Paused)
            Status = TreeStatus.Running;
    }

    /// <summary>The first task of a class, or null.</summary>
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
