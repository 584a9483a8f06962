namespace Ironvale.Engine.Objects;

/// <summary>
/// A behaviour of a <see cref="SceneObject"/>. Its hooks are the methods whose names begin with "On". They are called in this
/// order: created, enabled, first frame, physics steps and frames, disabled, destroyed. An exception in a hook is logged and ends
/// only that call.
/// </summary>
public abstract class Component
{
    private SceneObject? owner;
    private bool enabled = true;
    private List<Routine>? routines;

    internal HookSlots Slots;

    protected Component() => Kind = ComponentKinds.NumberOf(GetType());

    /// <summary>The number of the component's class, from <see cref="ComponentKinds"/>.</summary>
    internal int Kind { get; }

    /// <summary>The object to which the component belongs. It isn't set yet in the component's constructor.</summary>
    public SceneObject Object => owner ?? throw IsOnNoObject();

    /// <summary>Whether the component itself is switched on. Disabling it stops the hooks, but not the routines.</summary>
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

    /// <summary>
    /// Whether the component is enabled and its object active. True between the enabled and the disabled hook.
    /// </summary>
    public bool IsRunning { get; private set; }

    internal bool IsOnObject => owner is not null;
    internal bool IsCreated { get; private set; }
    internal bool IsDestroyed { get; set; }
    internal bool HadFirstFrame { get; private set; }

    public string Name => Object.Name;

    /// <summary>The object's position in the world.</summary>
    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    /// <summary>The object's rotation in the world.</summary>
    public Quaternion Rotation { get => Object.Rotation; set => Object.Rotation = value; }

    /// <summary>Called once, before any other hook. For an inactive object this happens at its first activation.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Called at each activation, so also each time the object is reused from a pool.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>
    /// Called once, before the first physics step or frame, after all objects of the scene have been created.
    /// </summary>
    protected internal virtual void OnFirstFrame() { }

    /// <summary>Called before each physics step, every <see cref="Clock.PhysicsStep"/> seconds of game time.</summary>
    protected internal virtual void OnPhysicsStep() { }

    protected internal virtual void OnFrame() { }

    /// <summary>
    /// Called after frames, routines and animation, before layout and drawing. Use it only for what is visible: with a
    /// window open, moving objects are at interpolated positions here, slightly behind their real ones. Match servers call it
    /// only for classes with <see cref="ActsUnseenAttribute"/>.
    /// </summary>
    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>
    /// Called when the component or its object is destroyed, if <see cref="OnCreated"/> was called. IsAlive is already false for
    /// the component at that time.
    /// </summary>
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnFocusChanged(bool focused) { }

    protected internal virtual void OnPauseChanged(bool paused) { }

    /// <summary>Called once when the program ends, whether by itself, by closing the window or by a signal.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>
    /// Starts a routine. Its first step runs before the call returns. It ends when the object is deactivated or
    /// destroyed.
    /// </summary>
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

    /// <summary>Removes the component from its object.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        owner?.Remove(this);
        End();
        Remains.Add(this);
    }

    // A separate method, so that the property Object, which is used very often, is small enough to be inlined.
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
        // The created hook may have enabled or disabled this component or its object.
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
