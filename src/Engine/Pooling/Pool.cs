namespace Ironvale.Engine.Pooling;

/// <summary>
/// Keeps instances of templates for reuse. A pool is found by the name of its object and exists as long as that object. Instances
/// in use are ordinary objects at the top level of the scene, unless a parent is given.
/// </summary>
public sealed class Pool : Component
{
    private static readonly Dictionary<string, Pool> ByName = [];

    private readonly Dictionary<SceneObject, Entry> entries = [];
    private readonly Dictionary<Template, Stack<Entry>> free = [];
    private readonly List<Return> returns = [];
    private int tidyAt = 64;

    /// <summary>The pool of that name, or null if the scene has none.</summary>
    public static Pool? Find(string name) => ByName.GetValueOrDefault(name);

    public static Pool Require(string name) =>
        Find(name)
            ?? throw new KeyNotFoundException($"The scene \"{Scenes.ActiveName}\" has no pool named \"{name}\": place one.");

    /// <summary>
    /// Returns an active instance at a position and rotation in the world. <paramref name="prepare"/> is called before it
    /// is activated.
    /// </summary>
    public SceneObject Take(
        Template template, Vector3 at = default, Quaternion? turned = null, SceneObject? parent = null,
        Action<SceneObject>? prepare = null)
    {
        var entry = NextFree(template) ?? Make(template);
        entry.Uses++;
        entry.IsTaken = true;
        var instance = entry.Instance;
        instance.SetParent(parent, keepWorldPose: false);
        instance.SetPose(at, turned ?? Quaternion.Identity);
        prepare?.Invoke(instance);
        instance.Active = true;
        return instance;
    }

    /// <summary>
    /// Deactivates an instance and keeps it for reuse, or destroys it if it lives only once. Returns false if it isn't in use or
    /// doesn't belong to this pool.
    /// </summary>
    public bool GiveBack(SceneObject instance)
    {
        if (!IsTaken(instance))
            return false;
        var entry = entries[instance];
        entry.IsTaken = false;
        instance.Active = false;
        if (entry.Template.LivesOnce)
        {
            entries.Remove(instance);
            instance.Destroy();
            return true;
        }
        instance.SetParent(null);
        free[entry.Template].Push(entry);
        return true;
    }

    /// <summary>
    /// Returns the instance to the pool after some seconds of game time, unless that has already happened.
    /// </summary>
    public void GiveBack(SceneObject instance, double afterSeconds)
    {
        if (IsTaken(instance))
            returns.Add(new Return(entries[instance], entries[instance].Uses, Clock.GameTime, afterSeconds));
    }

    /// <summary>Whether the object belongs to this pool and is in use.</summary>
    public bool IsTaken(SceneObject? instance) =>
        instance.IsAlive() && entries.TryGetValue(instance, out var entry) && entry.IsTaken;

    /// <summary>Whether the object belongs to this pool, whether or not it is in use.</summary>
    public bool Holds(SceneObject? instance) => instance.IsAlive() && entries.ContainsKey(instance);

    protected internal override void OnCreated()
    {
        if (!ByName.TryAdd(Name, this))
            Log.Error($"There are two pools named \"{Name}\": the first one is used.");
    }

    protected internal override void OnFrame()
    {
        for (var i = returns.Count - 1; i >= 0; i--)
        {
            var (entry, use, since, seconds) = returns[i];
            var isSettled = !entry.IsTaken || entry.Uses != use;
            if (!isSettled && !Clock.HasPassed(since, seconds))
                continue;
            returns[i] = returns[^1];
            returns.RemoveAt(returns.Count - 1);
            if (!isSettled)
                GiveBack(entry.Instance);
        }
    }

    protected internal override void OnDestroyed()
    {
        if (Find(Name) == this)
            ByName.Remove(Name);
        foreach (var entry in entries.Values)
        {
            if (!entry.IsTaken)
                entry.Instance.Destroy();
        }
    }

    private Entry? NextFree(Template template)
    {
        if (!free.TryGetValue(template, out var waiting))
            return null;
        while (waiting.TryPop(out var entry))
        {
            if (entry.Instance.IsAlive())
                return entry;
            entries.Remove(entry.Instance);
        }
        return null;
    }

    private Entry Make(Template template)
    {
        Tidy();
        free.TryAdd(template, []);
        var entry = new Entry(template, template.Make(activate: false));
        entries.Add(entry.Instance, entry);
        return entry;
    }

    /// <summary>Removes instances that were destroyed while in use, each time the pool has doubled in size.</summary>
    private void Tidy()
    {
        if (entries.Count < tidyAt)
            return;
        foreach (var instance in entries.Keys)
        {
            if (!instance.IsAlive())
                entries.Remove(instance);
        }
        tidyAt = Math.Max(64, entries.Count * 2);
    }

    private sealed class Entry(Template template, SceneObject instance)
    {
        public Template Template { get; } = template;
        public SceneObject Instance { get; } = instance;
        public bool IsTaken { get; set; }

        /// <summary>Increases with each use. A delayed return applies only to the use for which it was requested.</summary>
        public int Uses { get; set; }
    }

    private readonly record struct Return(Entry Entry, int Use, double Since, double Seconds);
}
