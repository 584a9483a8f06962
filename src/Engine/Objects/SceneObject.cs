namespace Ironvale.Engine.Objects;

/// <summary>
/// A thing in the world: a name, a pose, children, and the components that make it behave.
/// A root object belongs to a <see cref="SceneSpace"/>, whose gate decides whether its objects can be active.
/// </summary>
public sealed partial class SceneObject
{
    // All ids have the same number of digits, so that none is the beginning of another one's text.
    private static int nextId = 100_000_000;

    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private SceneSpace space;
    private bool active;

    /// <summary>
    /// Makes an active object; with <paramref name="active"/> false, components can be set up before they are created.
    /// </summary>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        Name = name;
        this.active = active;
        space = parent?.space ?? SceneSpace.Current;
        Parent = parent;
        if (parent is null)
            space.Add(this);
        else
            parent.children.Add(this);
        ActiveInTree = WantsActive;
    }

    public string Name { get; set; }

    /// <summary>Positive and unique within the process.</summary>
    public int Id { get; } = nextId++;

    /// <summary>One of the 32 layers, by which casts and collisions choose.</summary>
    public int Layer { get; set; }

    public SceneObject? Parent { get; private set; }

    /// <summary>In drawing order. Take a copy before destroying or moving them in a loop.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject Root => Parent is null ? this : Parent.Root;

    /// <summary>In the order they were added, which is their order on the wire.</summary>
    public IReadOnlyList<Component> Components => components;

    /// <summary>The object's own switch. The hooks of its whole subtree run inside the assignment.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            RefreshActivity();
        }
    }

    /// <summary>True when the object, all its ancestors and its scene are active.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>
    /// Grows with each activation, so that whoever remembers an object can tell whether it was reused meanwhile.
    /// </summary>
    public int Activations { get; private set; }

    /// <summary>Grows whenever any object becomes active or ceases to be.</summary>
    public static int ActivityChanges { get; private set; }

    /// <summary>Grows whenever any object gets another parent.</summary>
    internal static int TreeChanges { get; private set; }

    internal bool IsDestroyed { get; private set; }

    /// <summary>The template whose copy this is, if any; a copy of a copy has the same one.</summary>
    public Template? Template { get; internal set; }

    private bool WantsActive => active && !IsDestroyed && (Parent?.ActiveInTree ?? space.IsOpen);

    /// <summary>Moves the object under another one, or to the top with null.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || IsDestroyed)
            return;
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new ArgumentException($"{Name} can't be moved under its own descendant {parent!.Name}.");
        }
        var position = Position;
        var rotation = Rotation;
        TreeChanges++;
        Unlink();
        Parent = parent;
        SetSpace(parent?.space ?? SceneSpace.Current);
        if (parent is null)
            space.Add(this);
        else
            parent.children.Add(this);
        Invalidate();
        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
        }
        RefreshActivity();
    }

    /// <summary>The place among its parent's children; later ones are drawn on top. Too large a value means last.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? space.Roots.IndexOf(this);
        set
        {
            var siblings = Parent?.children ?? space.Roots;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    /// <summary>Keeps this root object, with all below it, when another scene is loaded.</summary>
    public void SurviveSceneLoads()
    {
        if (Parent is not null)
            SetParent(null);
        if (space == SceneSpace.Surviving || IsDestroyed)
            return;
        space.Roots.Remove(this);
        SetSpace(SceneSpace.Surviving);
        space.Add(this);
        RefreshActivity();
    }

    /// <summary>
    /// Ends the object with all below it, at once: every reference to them tests as dead before the first hook runs.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        var all = ComponentBuffer.Rent();
        CollectComponents(all, includeInactive: true);
        MarkDestroyed();
        foreach (var component in all)
            component.Disable();
        foreach (var component in all)
            component.End();
        ComponentBuffer.Return(all);
        Unlink();
    }

    public override string ToString() => Name;

    internal void RefreshActivity()
    {
        if (WantsActive == ActiveInTree)
            return;
        if (!ActiveInTree)
        {
            var created = ComponentBuffer.Rent();
            CreateAll(created);
            foreach (var component in created)
                component.Enable();
            ComponentBuffer.Return(created);
            return;
        }
        var all = ComponentBuffer.Rent();
        CollectComponents(all, includeInactive: false);
        MarkInactive();
        foreach (var component in all)
        {
            component.Disable();
            component.StopAllRoutines();
        }
        ComponentBuffer.Return(all);
    }

    /// <summary>
    /// Runs the created hooks of the subtree that is about to become active. The caller enables the collected components
    /// afterwards, wherever their objects have moved meanwhile.
    /// </summary>
    internal void CreateAll(List<Component> created)
    {
        if (ActiveInTree || !WantsActive)
            return;
        MarkActive();
        var first = created.Count;
        CollectComponents(created, includeInactive: false);
        for (var i = first; i < created.Count; i++)
        {
            if (created[i].Object.ActiveInTree)
                created[i].Create();
        }
    }

    internal void SetSpace(SceneSpace to)
    {
        space = to;
        foreach (var child in children)
            child.SetSpace(to);
    }

    private void MarkActive()
    {
        ActiveInTree = true;
        Activations++;
        ActivityChanges++;
        foreach (var child in children)
        {
            if (child.active)
                child.MarkActive();
        }
    }

    private void MarkInactive()
    {
        ActiveInTree = false;
        ActivityChanges++;
        foreach (var child in children)
        {
            if (child.ActiveInTree)
                child.MarkInactive();
        }
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        ActiveInTree = false;
        ActivityChanges++;
        foreach (var component in components)
            component.IsDestroyed = true;
        foreach (var child in children)
            child.MarkDestroyed();
    }

    private void Unlink()
    {
        if (Parent is null)
            space.Roots.Remove(this);
        else
            Parent.children.Remove(this);
    }

    private void CollectComponents(List<Component> into, bool includeInactive)
    {
        into.AddRange(components);
        foreach (var child in children)
        {
            if (includeInactive || child.ActiveInTree)
                child.CollectComponents(into, includeInactive);
        }
    }

    /// <summary>Lists for walks over a subtree whose hooks may change it; nested walks take one each.</summary>
    private static class ComponentBuffer
    {
        private static readonly Stack<List<Component>> Free = [];

        public static List<Component> Rent() => Free.TryPop(out var list) ? list : [];

        public static void Return(List<Component> list)
        {
            list.Clear();
            Free.Push(list);
        }
    }
}
