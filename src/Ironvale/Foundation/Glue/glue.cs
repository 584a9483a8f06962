namespace Ironvale.Foundation;

/// <summary>
/// Makes other objects follow this one without becoming its children, such as weapons in hands. They are moved late in each
/// frame, after all movement and animation.
/// </summary>
[ActsUnseen]
public sealed class glue : Component
{
    private const float k_MovementThreshold = 0.0001f; // Squared metres. Smaller movements are skipped.
    private const float k_RotationThreshold = 0.01f;
    private static readonly Quaternion k_InvertZAxis = new(0, 1, 0, 0);

    private readonly List<glueItenList> m_objects = [];

    /// <summary>Objects that are attached in the first frame, at the offset that they have from this one then.</summary>
    public SceneObject[] m_objectsP = [];

    /// <summary>
    /// The attached objects in the order in which they were attached. Copy the list before a loop that detaches or destroys them.
    /// </summary>
    public IReadOnlyList<glueItenList> rumTimeLinkedobjects => m_objects;

    /// <summary>
    /// Attaches an object at this one's own position, optionally turned by 180 degrees about this one's y axis.
    /// </summary>
    public void Add(SceneObject? what, bool turned = false) =>
        Attach(what, new glueItenList(what!, turned, m_CopyPosition: true, Quaternion.Identity, Vector3.Zero));

    /// <summary>
    /// Attaches an object at a fixed offset: the one that the given point has from this object now. The attached object loses its
    /// own rotation, and turns and swings along with this one.
    /// </summary>
    public void Add(SceneObject? what, Vector3 position, bool turned = false) =>
        Attach(what, new glueItenList(what!, turned, m_CopyPosition: false, Quaternion.Inverse(Rotation), position - Position));

    public bool Exists(SceneObject? what) => IndexOf(what) >= 0;

    /// <summary>Detaches an object. Returns false if it wasn't attached here.</summary>
    public bool Remove(SceneObject? what)
    {
        var index = IndexOf(what);
        if (index < 0)
            return false;
        m_objects.RemoveAt(index);
        if (what!.Get<GlueLink>() is { } link)
            link.glueRef = null;
        return true;
    }

    public void Clear() => m_objects.Clear();

    protected override void OnFirstFrame()
    {
        foreach (var what in m_objectsP)
            Add(what, what.Position);
    }

    protected override void OnLateFrame()
    {
        if (m_objects.Count == 0)
            return;
        // Removes destroyed objects. Most are already detached by their GlueLink, but it knows only the last object to which they
        // were attached.
        m_objects.RemoveAll(static entry => !entry.m_Transform.IsAlive());
        var position = Position;
        var rotation = Rotation;
        foreach (var entry in m_objects)
            Follow(entry, position, rotation);
    }

    private static void Follow(in glueItenList entry, Vector3 position, Quaternion rotation)
    {
        var targetRotation = rotation * entry.m_OffSetRotation;
        if (entry.m_Inverser)
            targetRotation *= k_InvertZAxis;
        var targetPosition = position + Vector3.Transform(entry.m_OffSetPosition, targetRotation);
        var what = entry.m_Transform;
        if (Vector3.DistanceSquared(what.Position, targetPosition) > k_MovementThreshold
            || Rotations.Angle(what.Rotation, targetRotation) > k_RotationThreshold)
            what.SetPose(targetPosition, targetRotation);
    }

    private void Attach(SceneObject? what, glueItenList entry)
    {
        if (!what.IsAlive() || Exists(what))
            return;
        m_objects.Add(entry);
        (what.Get<GlueLink>() ?? what.Add<GlueLink>()).glueRef = this;
    }

    private int IndexOf(SceneObject? what)
    {
        for (var i = 0; i < m_objects.Count; i++)
        {
            if (m_objects[i].m_Transform == what)
                return i;
        }
        return -1;
    }
}
