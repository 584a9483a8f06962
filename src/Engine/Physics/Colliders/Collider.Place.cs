using Jitter2.Dynamics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// How a collider has changed since the last step: not at all, only its pose, or also its size, layer or settings.
/// </summary>
internal enum Change { None, Pose, Rules }

/// <summary>
/// How a collider takes part in the simulation: a trigger as one of the <see cref="Sensors"/>, a solid collider as a part
/// of its body, or of the <see cref="Scenery"/> if it has none.
/// </summary>
public abstract partial class Collider
{
    private HashSet<Collider>? ignored;
    private bool hasChanged;
    private bool isMeasured;
    private Form measured;
    private int poseSeen;
    private int layerSeen;
    private Vector3 scaleSeen;
    private Vector3 scaleMeasured;

    internal Body? Attached { get; private set; }

    /// <summary>
    /// A number that is new at each activation. It tells contacts whether the collider was disabled and enabled again
    /// between two steps.
    /// </summary>
    internal int Serial { get; private set; }

    /// <summary>
    /// While the collider is enabled: its index in <see cref="Stirs"/>, which records when each collider last moved.
    /// </summary>
    internal int StirPlace { get; private set; }

    /// <summary>
    /// If the collider is a trigger and a limb (one of the colliders of soldiers): the group of connected limbs to which it
    /// belongs.
    /// </summary>
    internal Figure? Figure { get; set; }

    /// <summary>
    /// The collider's index in the list that the simulation keeps for its kind, such as the scenery or the triggers.
    /// </summary>
    internal int Slot { get; set; } = -1;

    /// <summary>
    /// The number of the last step for which the collider was moved or changed. For a solid collider, moves of its body don't
    /// count.
    /// </summary>
    internal int ChangedAt { get; private set; }

    /// <summary>A trigger's form in world space. That of a soldier's limb is only updated when something is near.</summary>
    internal Form Form { get; set; }

    /// <summary>The centre of a trigger one step earlier. Not kept for limbs.</summary>
    internal Vector3 CameFrom { get; set; }

    /// <summary>Whether a trigger that flies touched nothing solid when that was last tested.</summary>
    internal bool IsFree { get; set; }

    /// <summary>The static rigid body, if the collider is part of the scenery.</summary>
    internal RigidBody? Stand { get; set; }

    /// <summary>The shape in the physics library, if the collider is solid.</summary>
    internal SolidShape Shape => field ??= new SolidShape(this);

    /// <summary>The box around a solid collider, as of the last step.</summary>
    internal Bounds SolidBounds
    {
        get
        {
            var box = Shape.WorldBoundingBox;
            return new Bounds(box.Min, box.Max);
        }
    }

    internal bool HasMoved
    {
        get
        {
            if (Figure is not null)
                Sensors.Limbs.Find(this);
            return ChangedAt == Simulation.StepNumber || Attached?.MovedAt == Simulation.StepNumber || Simulation.RulesChanged;
        }
    }

    internal static bool Meet(Collider a, Collider b) =>
        CollisionLayers.Meet(a.Object.Layer, b.Object.Layer) && a.ignored?.Contains(b) != true;

    protected internal override void OnEnabled() => Enter();

    protected internal override void OnDisabled() => Leave();

    protected internal override void OnDestroyed()
    {
        foreach (var other in ignored ?? [])
            other.ignored?.Remove(this);
        ignored = null;
    }

    /// <summary>
    /// Registers the collider again, because its body was added or removed, or its object was moved in the hierarchy.
    /// </summary>
    internal void Reenter()
    {
        if (!IsRunning)
            return;
        Leave();
        Enter();
    }

    /// <summary>Returns how the collider has changed since the last call.</summary>
    internal Change Notice()
    {
        if (Object.PoseVersion == poseSeen && Object.Layer == layerSeen && !hasChanged)
            return Change.None;
        var change = hasChanged || Object.Layer != layerSeen || Object.Scale != scaleSeen ? Change.Rules : Change.Pose;
        hasChanged = false;
        layerSeen = Object.Layer;
        scaleSeen = Object.Scale;
        poseSeen = Object.PoseVersion;
        return change;
    }

    internal void MarkChanged()
    {
        ChangedAt = Simulation.StepNumber;
        Stirs.Report(StirPlace);
    }

    /// <summary>The form in the object's space, for the given scale of the object.</summary>
    internal abstract Form Measure(Vector3 scale);

    internal Form FormInWorld() => OwnForm().At(Object.Position, Object.Rotation);

    private Form OwnForm()
    {
        if (!isMeasured || Object.Scale != scaleMeasured)
        {
            scaleMeasured = Object.Scale;
            measured = Measure(scaleMeasured);
            isMeasured = true;
        }
        return measured;
    }

    internal virtual void AddShapes(RigidBody rigid)
    {
        Shape.Form = OwnForm();
        rigid.AddShape(Shape, MassInertiaUpdateMode.Preserve);
    }

    internal virtual void RemoveShapes(RigidBody rigid) => rigid.RemoveShape(Shape, MassInertiaUpdateMode.Preserve);

    /// <summary>Updates the size. The rigid body must be positioned again afterwards.</summary>
    internal virtual void Resize(RigidBody rigid) => Shape.Form = OwnForm();

    internal virtual Body? FindBody()
    {
        for (var o = Object; o is not null; o = o.Parent)
        {
            if (o.Get<Body>() is { Enabled: true } body)
                return body;
        }
        return null;
    }

    /// <summary>Sets a value that takes effect with the next step.</summary>
    private protected void Set<T>(ref T setting, T value)
    {
        ReportChange();
        isMeasured = false;
        setting = value;
    }

    private void ReportChange()
    {
        hasChanged = true;
        if (Attached is not null)
            Bodies.Call(Attached);
    }

    private void ChangeKind(ref bool setting, bool value)
    {
        if (setting == value)
            return;
        if (IsRunning)
            Leave();
        setting = value;
        if (IsRunning)
            Enter();
    }

    private void Enter()
    {
        Attached = FindBody();
        Serial = Simulation.NewSerial();
        StirPlace = Stirs.Take(this);
        Notice();
        MarkChanged();
        Attached?.Add(this);
        if (isTrigger)
            Sensors.Add(this);
        else if (Attached is null)
            Scenery.Add(this);
        else if (!isLimb)
            Bodies.Parts.Add(this, default);
    }

    private void Leave()
    {
        Attached?.Remove(this);
        if (isTrigger)
            Sensors.Remove(this);
        else if (Attached is null)
            Scenery.Remove(this);
        else if (!isLimb)
            Bodies.Parts.Remove(this);
        Stirs.Return(StirPlace);
        Attached = null;
    }
}
