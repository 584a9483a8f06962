namespace Ironvale.Engine.Pooling;

/// <summary>
/// Keeps copies of templates for reuse. A pool goes by the name of its object and lives as long as that,
/// so a scene has exactly the pools that it places. An instance in use is an ordinary object, at the top of
/// the scene unless its taker asks for a parent.
/// </summary>
public sealed class Pool : Component
{
    private static readonly Dictionary<string, Pool> ByName = [];

    private readonly Dictionary<SceneObject, Entry> entries = [];
    private readonly Dictionary<Template, Stack<Entry>> free = [];
    private readonly List<Return> returns = [];
    private int tidyAt = 64;

    /// <summary>Null when the scene has no pool of that name.</summary>
    public static Pool? Find(string name) => ByName.GetValueOrDefault(name);

    public static Pool Require(string name) =>
        Find(name)
            ?? throw new KeyNotFoundException($"The scene \"{Scenes.ActiveName}\" has no pool named \"{name}\": place one.");

    /// <summary>Gives out an active instance at a world pose, activated after <paramref name="prepare"/> has run.</summary>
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

    /// <summary>Deactivates the instance and keeps it for the next taker. False if it isn't taken from this pool now.</summary>
    public bool GiveBack(SceneObject instance)
    {
        if (!IsTaken(instance))
            return false;
        var entry = entries[instance];
        entry.IsTaken = false;
        instance.Active = false;
        instance.SetParent(null);
        free[entry.Template].Push(entry);
        return true;
    }

    /// <summary>Gives the instance back after so many seconds of game time, unless that has happened by then.</summary>
    public void GiveBack(SceneObject instance, double afterSeconds)
    {
        if (IsTaken(instance))
            returns.Add(new Return(entries[instance], entries[instance].Uses, Clock.GameTime, afterSeconds));
    }

    /// <summary>Whether the object is in use and came from this pool.</summary>
    public bool IsTaken(SceneObject? instance) =>
        instance.IsAlive() && entries.TryGetValue(instance, out var entry) && entry.IsTaken;

    /// <summary>Whether the object belongs to this pool, in use or not.</summary>
    public bool Holds(SceneObject? instance) => instance.IsAlive() && entries.ContainsKey(instance);

    /// <summary>Makes instances ahead, so that the first takers need not wait for them.</summary>
    public void Preload(Template template, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var entry = Make(template);
            free[template].Push(entry);
        }
    }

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
        var entry = new Entry(template, template.Original.Copy(activate: false));
        entries.Add(entry.Instance, entry);
        return entry;
    }

    /// <summary>Forgets instances that were destroyed while in use, whenever the pool has doubled.</summary>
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

        /// <summary>Tells a delayed return whether it still means the same use.</summary>
        public int Uses { get; set; }
    }

    private readonly record struct Return(Entry Entry, int Use, double Since, double Seconds);
}
