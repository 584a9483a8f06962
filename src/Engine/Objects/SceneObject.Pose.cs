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

    // The last physics step that has heard of a move; the one in which the object came is no move.
    private int stepSeen = StepMotion.Step;

    /// <summary>
    /// Grows when the world pose may have changed since it was last read. Whoever follows an object
    /// compares this, then reads the pose.
    /// </summary>
    public int PoseVersion { get; private set; }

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

    /// <summary>For <see cref="StepMotion"/>, whose doing is no move.</summary>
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
    /// The scales of all ancestors multiplied axis by axis; a turned child under an uneven scale is not sheared.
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

    /// <summary>From the object's space to the world, for row vectors as everywhere in System.Numerics.</summary>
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

    /// <summary>Turns a direction without moving or scaling it.</summary>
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

    // A fresh object has fresh ancestors, so a stale one needs no further marking below it.
    private void Invalidate()
    {
        if (worldIsStale)
            return;
        worldIsStale = true;
        PoseVersion++;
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
