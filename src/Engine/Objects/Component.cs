namespace Ironvale.Engine.Objects;

/// <summary>
/// One behaviour of a <see cref="SceneObject"/>. Its hooks run in this order: created, enabled, first frame,
/// then physics steps and frames, disabled, destroyed. An exception that leaves a hook is logged and ends that call only.
/// </summary>
public abstract class Component
{
    private SceneObject? owner;
    private bool enabled = true;
    private List<Routine>? routines;

    internal HookSlots Slots;

    protected Component() => Kind = ComponentKinds.NumberOf(GetType());

    /// <summary>The number of its class.</summary>
    internal int Kind { get; }

    /// <summary>The object this component belongs to. Not yet set inside the component's constructor.</summary>
    public SceneObject Object => owner ?? throw IsOnNoObject();

    /// <summary>Its own switch. Switching it off ends the hooks but not the routines.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (owner is null || IsDestroyed)
                return;
            if (value && owner.ActiveInTree)
                Enable();
            else if (!value)
                Disable();
        }
    }

    /// <summary>True between the enabled and the disabled hook.</summary>
    public bool IsRunning { get; private set; }

    internal bool IsOnObject => owner is not null;
    internal bool IsCreated { get; private set; }
    internal bool IsDestroyed { get; set; }
    internal bool HadFirstFrame { get; private set; }

    public string Name => Object.Name;

    /// <summary>World position of the object.</summary>
    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    /// <summary>World rotation of the object.</summary>
    public Quaternion Rotation { get => Object.Rotation; set => Object.Rotation = value; }

    /// <summary>Once per instance, before anything else; for an inactive object at its first activation.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>At each activation, so also at each reuse from a pool.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before the first physics step or frame, when all objects of the scene are created.</summary>
    protected internal virtual void OnFirstFrame() { }

    /// <summary>Before each simulation step, <see cref="Clock.PhysicsStep"/> seconds of game time apart.</summary>
    protected internal virtual void OnPhysicsStep() { }

    protected internal virtual void OnFrame() { }

    /// <summary>
    /// After frames, routines and animation, before layout and drawing: for what is only seen. With a window open, things that
    /// physics steps move are here where the picture shows them, a little behind where they really are.
    /// </summary>
    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>The object already tests as dead here. Runs only if the created hook ran.</summary>
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnFocusChanged(bool focused) { }

    protected internal virtual void OnPauseChanged(bool paused) { }

    /// <summary>Once, when the program ends by itself, by its window or by a signal.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Runs the first step at once. The routine ends when this object is deactivated or destroyed.</summary>
    public Routine StartRoutine(IEnumerator<Wait?> steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed || owner is not { ActiveInTree: true })
        {
            Log.Warning($"No routine starts on {GetType().Name}: its object is not active.");
            routine.Stop();
            return routine;
        }
        (routines ??= []).Add(routine);
        Routines.Start(routine);
        return routine;
    }

    public void StopAllRoutines()
    {
        if (routines is null)
            return;
        while (routines.Count > 0)
            routines[^1].Stop();
    }

    /// <summary>Removes this component alone; the object stays.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        owner?.Remove(this);
        End();
    }

    // Apart from the property, which is asked so often that its body must fit into its callers.
    private InvalidOperationException IsOnNoObject() => new($"{GetType().Name} is on no object yet.");

    internal void Forget(Routine routine) => routines?.Remove(routine);

    internal void Attach(SceneObject to) => owner = to;

    internal void Create()
    {
        if (IsCreated || IsDestroyed)
            return;
        IsCreated = true;
        Guard.Call(this, static c => c.OnCreated());
    }

    internal void Enable()
    {
        if (IsRunning || !enabled || IsDestroyed || !Object.ActiveInTree)
            return;
        Create();
        // The created hook may have switched this component or its object off, or on already.
        if (IsRunning || !enabled || IsDestroyed || !Object.ActiveInTree)
            return;
        IsRunning = true;
        Hooks.Register(this);
        Guard.Call(this, static c => c.OnEnabled());
    }

    internal void Disable()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Hooks.Unregister(this);
        Guard.Call(this, static c => c.OnDisabled());
    }

    internal void End()
    {
        Disable();
        StopAllRoutines();
        if (IsCreated)
            Guard.Call(this, static c => c.OnDestroyed());
    }

    internal void RunFirstFrame()
    {
        if (HadFirstFrame || !IsRunning)
            return;
        HadFirstFrame = true;
        Guard.Call(this, static c => c.OnFirstFrame());
    }

    public override string ToString() => owner is null ? GetType().Name : $"{GetType().Name} of {owner.Name}";
}
