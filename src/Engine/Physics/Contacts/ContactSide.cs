namespace Ironvale.Engine.Physics;

/// <summary>
/// One collider of a contact. It remembers how often the objects of the collider and its body had been activated, in order to
/// notice when they were deactivated and reused.
/// </summary>
internal struct ContactSide(Collider collider)
{
    private readonly int objectUse = collider.Object.Activations;
    private readonly int bodyUse = collider.Attached?.Object.Activations ?? 0;

    public Collider Collider { get; } = collider;

    public int Serial { get; } = collider.Serial;

    public Body? Body { get; } = collider.Attached;

    /// <summary>
    /// Whether this side's listeners were notified of the contact's beginning, so that they must also be notified of its end.
    /// </summary>
    public bool WasTold { get; set; }

    public readonly bool IsPresent => Collider.IsRunning && Collider.Serial == Serial;

    public readonly bool HasFollower => IsFollower(Collider.Object) || (Body is not null && IsFollower(Body.Object));

    /// <summary>
    /// Adds the enabled components of a class or interface on the collider's object, followed by those on its body's object.
    /// </summary>
    public readonly void CollectListeners<T>(List<Component> listeners) where T : class
    {
        Collect<T>(Collider.Object, objectUse, listeners);
        if (Body is not null && Body.Object != Collider.Object)
            Collect<T>(Body.Object, bodyUse, listeners);
    }

    private static bool IsFollower(SceneObject o) =>
        o.Get<ITouchGoesOn>() is not null || o.Get<ICollisionGoesOn>() is not null;

    private static void Collect<T>(SceneObject from, int use, List<Component> listeners) where T : class
    {
        if (!from.ActiveInTree || from.Activations != use)
            return;
        var answers = ComponentKinds.Answers<T>.Known;
        for (var i = 0; i < from.Components.Count; i++)
        {
            var component = from.Components[i];
            if (component.IsRunning && ComponentKinds.As<T>(component, answers) is not null)
                listeners.Add(component);
        }
    }
}
