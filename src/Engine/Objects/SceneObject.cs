namespace Ironvale.Engine.Objects;

/// <summary>
/// An object in the world: a name, a position, children, and components that define its behaviour. Root objects belong to
/// a <see cref="SceneSpace"/>, which decides whether its objects can be active.
/// </summary>
public sealed partial class SceneObject
{
    // All ids have the same number of digits, so that no id's text is the beginning of another's. The game uses ids in keys,
    // which it finds by their beginning.
    private static int nextId = 100_000_000;

    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private SceneSpace space;
    private bool active;

    /// <summary>
    /// Creates an object. If <paramref name="active"/> is false, components can be added and set up before their OnCreated and
    /// OnEnabled methods run.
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

    /// <summary>A positive number, unique within the process.</summary>
    public int Id { get; } = nextId++;

    /// <summary>The number of the object's layer, by which ray casts, collisions and cameras select objects.</summary>
    public int Layer
    {
        get;
        set
        {
            field = value;
            Disturbed?.Invoke();
        }
    }

    public SceneObject? Parent { get; private set; }

    /// <summary>The children in drawing order. To destroy or move them in a loop, copy the list first.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject Root => Parent is null ? this : Parent.Root;

    /// <summary>
    /// The components in the order in which they were added, which is also their order in network messages.
    /// </summary>
    public IReadOnlyList<Component> Components => components;

    /// <summary>
    /// Whether the object itself is switched on. The OnEnabled and OnDisabled methods that a change causes, on this object and
    /// below it, run before the assignment returns.
    /// </summary>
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

    /// <summary>Whether the object, all its ancestors and its scene are active.</summary>
    public bool ActiveInTree { get; private set; }

    /// <summary>
    /// Increases with each activation. Code that keeps a reference to a pooled object can tell by this number whether the object
    /// has been reused since.
    /// </summary>
    public int Activations { get; private set; }

    /// <summary>Increases whenever any object is activated or deactivated.</summary>
    public static int ActivityChanges { get; private set; }

    /// <summary>Increases whenever any object gets another parent.</summary>
    internal static int TreeChanges { get; private set; }

    internal bool IsDestroyed { get; private set; }

    /// <summary>The template of which the object is an instance; otherwise null.</summary>
    public Template? Template { get; internal set; }

    private bool WantsActive => active && !IsDestroyed && (Parent?.ActiveInTree ?? space.IsOpen);

    /// <summary>Moves the object below another one, or to the top level if <paramref name="parent"/> is null.</summary>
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
        Attach(parent);
        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
        }
        RefreshActivity();
    }

    /// <summary>Moves a new instance of a template to its place, and activates it there.</summary>
    internal void Enter(SceneObject? parent, Action<SceneObject>? prepare, bool activate)
    {
        activate &= active;
        active = false;
        Attach(parent);
        prepare?.Invoke(this);
        Active = activate;
    }

    private void Attach(SceneObject? parent)
    {
        Unlink();
        Parent = parent;
        SetSpace(parent?.space ?? SceneSpace.Current);
        if (parent is null)
            space.Add(this);
        else
            parent.children.Add(this);
        Invalidate();
    }

    /// <summary>
    /// The index among the parent's children or, without a parent, among the root objects. In the interface, later ones are drawn
    /// on top. A value that is too large makes it the last.
    /// </summary>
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

    /// <summary>
    /// Keeps this object, and everything below it, when another scene is loaded. It is moved to the top level.
    /// </summary>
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
    /// Destroys the object and everything below it immediately. All references to them count as destroyed before the first
    /// OnDisabled or OnDestroyed method of a component runs.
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
        Remains.Add(this);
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
    /// Activates this object and those below it that are switched on, and runs the components' OnCreated methods. The caller must
    /// then enable the collected components, even if such a method has moved their objects.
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

    /// <summary>
    /// Lets go of the parent, the children and the components of a destroyed object and of all below it. The objects stay at
    /// their last positions in the world. The components are added to a list.
    /// </summary>
    internal void LetGo(List<Component> former)
    {
        foreach (var child in children)
            child.LetGo(former);
        Refresh();
        (localPosition, localRotation, localScale) = (position, rotation, scale);
        Parent = null;
        children.Clear();
        former.AddRange(components);
        components.Clear();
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

    /// <summary>
    /// Reusable lists of components, for loops that call components' methods which may change the hierarchy. Nested loops use
    /// separate lists.
    /// </summary>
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
