namespace Ironvale.Engine.Objects;

public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private bool worldIsStale = true;

    // The last physics step in which a move of this object was reported. It starts with the current step, so that placing
    // a new object isn't taken for a move.
    private int stepSeen = StepMotion.Step;

    /// <summary>
    /// Increases when the position, rotation or scale in the world may have changed since they were last read. Code that
    /// follows an object can compare it before reading them.
    /// </summary>
    public int PoseVersion { get; private set; }

    /// <summary>
    /// Called when the object is put on a layer, and when its pose in the world changes for the first time since it was read. A
    /// resting body sets it, so that physics steps needn't look for such changes.
    /// </summary>
    internal Action? Disturbed { get; set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            ReportMove();
            localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            ReportMove();
            localRotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            Invalidate();
        }
    }

    /// <summary>
    /// The local position and rotation. Setting it isn't reported to <see cref="StepMotion"/>, which itself uses it to show
    /// moving objects smoothly between two physics steps.
    /// </summary>
    internal Pose LocalPose
    {
        get => new(localPosition, localRotation);
        set
        {
            (localPosition, localRotation) = value;
            Invalidate();
        }
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return position;
        }
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>
    /// The scales of the object and all its ancestors, multiplied. A rotated child of an unevenly scaled parent isn't
    /// sheared.
    /// </summary>
    public Vector3 Scale
    {
        get
        {
            Refresh();
            return scale;
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Transforms from the object's space to the world, as a matrix for row vectors.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            Refresh();
            var matrix = Matrix4x4.CreateFromQuaternion(rotation);
            matrix = Matrix4x4.CreateScale(scale) * matrix;
            matrix.Translation = position;
            return matrix;
        }
    }

    public Vector3 ToWorld(Vector3 localPoint)
    {
        Refresh();
        return position + Vector3.Transform(localPoint * scale, rotation);
    }

    public Vector3 ToLocal(Vector3 worldPoint)
    {
        Refresh();
        var turned = Vector3.Transform(worldPoint - position, Quaternion.Inverse(rotation));
        return new Vector3(Divide(turned.X, scale.X), Divide(turned.Y, scale.Y), Divide(turned.Z, scale.Z));
    }

    /// <summary>Rotates a direction without moving or scaling it.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    public void SetPose(Vector3 worldPosition, Quaternion worldRotation)
    {
        Position = worldPosition;
        Rotation = worldRotation;
    }

    private static float Divide(float value, float by) => by == 0 ? 0 : value / by;

    private void ReportMove()
    {
        if (!StepMotion.IsWatching || stepSeen == StepMotion.Step)
            return;
        stepSeen = StepMotion.Step;
        StepMotion.Add(this);
    }

    // If an object's world pose is up to date, so are those of its ancestors. So below an outdated object everything is
    // outdated already.
    private void Invalidate()
    {
        if (worldIsStale)
            return;
        worldIsStale = true;
        PoseVersion++;
        Disturbed?.Invoke();
        foreach (var child in children)
            child.Invalidate();
    }

    private void Refresh()
    {
        if (!worldIsStale)
            return;
        worldIsStale = false;
        if (Parent is null)
        {
            position = localPosition;
            rotation = localRotation;
            scale = localScale;
            return;
        }
        Parent.Refresh();
        position = Parent.position + Vector3.Transform(localPosition * Parent.scale, Parent.rotation);
        rotation = Parent.rotation * localRotation;
        scale = Parent.scale * localScale;
    }
}
