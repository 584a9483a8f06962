namespace Ironvale.MasterServer.Core.Timing;

/// <summary>Updates the objects that were added to it, such as all open sockets, once per frame.</summary>
public sealed class SvUpdateRunner : Component
{
    private static SvUpdateRunner? instance;

    private readonly List<IUpdatable> _addList = [];
    private readonly List<IUpdatable> _removeList = [];
    private readonly List<IUpdatable> _runnables = [];

    static SvUpdateRunner() => GameLoop.Resetting += static () => instance = null;

    public event Action? ApplicationQuit;

    public static SvUpdateRunner Instance
    {
        get
        {
            if (!instance.IsAlive())
                instance = Survivor.Make<SvUpdateRunner>("Update Runner");
            return instance;
        }
    }

    /// <summary>Adds an object, which is then updated in each frame. After its removal it may be updated once more.</summary>
    public static void Add(IUpdatable updatable)
    {
        Instance._removeList.Remove(updatable);
        if (!Instance._runnables.Contains(updatable) && !Instance._addList.Contains(updatable))
            Instance._addList.Add(updatable);
    }

    public static void Remove(IUpdatable updatable)
    {
        Instance._addList.Remove(updatable);
        if (Instance._runnables.Contains(updatable))
            Instance._removeList.Add(updatable);
    }

    protected override void OnFrame()
    {
        _runnables.AddRange(_addList);
        _addList.Clear();
        foreach (var updatable in _runnables)
            Guard.Call(updatable, static runnable => runnable.Update());
        foreach (var removed in _removeList)
            _runnables.Remove(removed);
        _removeList.Clear();
    }

    protected override void OnQuit()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(ApplicationQuit))
            Guard.Call(listener);
    }
}
