using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Objects;

public sealed partial class SceneObject
{
    /// <summary>
    /// Adds a component. <paramref name="setUp"/> can change its settings before its OnCreated and OnEnabled methods run. On an
    /// active object they run before the call returns.
    /// </summary>
    public T Add<T>(Action<T>? setUp = null) where T : Component, new()
    {
        var component = new T();
        Attach(component);
        setUp?.Invoke(component);
        Start(component);
        return component;
    }

    /// <summary>
    /// Adds a component that the caller has created. On an active object its OnCreated and OnEnabled methods run before the call
    /// returns.
    /// </summary>
    public T Add<T>(T component) where T : Component
    {
        if (component.IsOnObject)
            throw new ArgumentException($"{component} can't be added to {Name} too.");
        Attach(component);
        Start(component);
        return component;
    }

    public Component Add(Type type)
    {
        return Add((Component)Activator.CreateInstance(type)!);
    }

    /// <summary>The first component of a class or interface on this object, or null.</summary>
    public T? Get<T>() where T : class
    {
        var answers = ComponentKinds.Answers<T>.Known;
        for (var i = 0; i < components.Count; i++)
        {
            if (ComponentKinds.As<T>(components[i], answers) is { } found)
                return found;
        }
        return null;
    }

    public T Require<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"{Name} has no {typeof(T).Name}.");

    /// <summary>The first component of a class or interface on this object or below it, or null.</summary>
    public T? GetInTree<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
        {
            if (child.GetInTree<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The component of a class or interface on this object or its nearest ancestor that has one, or null.
    /// </summary>
    public T? GetInAncestors<T>() where T : class => Get<T>() ?? Parent?.GetInAncestors<T>();

    public List<T> GetAll<T>() where T : class => [.. components.OfType<T>()];

    public List<T> GetAllInTree<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInTree(found, includeInactive);
        return found;
    }

    /// <summary>Adds the components to an existing list, which can be reused.</summary>
    public void GetAllInTree<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree)
            return;
        var answers = ComponentKinds.Answers<T>.Known;
        for (var i = 0; i < components.Count; i++)
        {
            if (ComponentKinds.As<T>(components[i], answers) is { } match)
                found.Add(match);
        }
        foreach (var child in children)
            child.GetAllInTree(found, includeInactive);
    }

    /// <summary>
    /// The first child of that name, or an object below it if a path such as "Hull/Turret" is given. Inactive ones are
    /// included.
    /// </summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in children)
        {
            if (name.SequenceEqual(child.Name) && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// Increases whenever any object gets or loses a component that is called in every step while colliders touch.
    /// </summary>
    internal static int FollowerChanges { get; private set; }

    internal void Remove(Component component)
    {
        NoteFollower(component);
        components.Remove(component);
    }

    private void Attach(Component component)
    {
        NoteFollower(component);
        component.Attach(this);
        components.Add(component);
    }

    private static void NoteFollower(Component component) =>
        FollowerChanges += component is ITouchGoesOn or ICollisionGoesOn ? 1 : 0;

    private void Start(Component component)
    {
        if (!ActiveInTree)
            return;
        component.Create();
        component.Enable();
    }
}
