namespace Ironvale.Foundation;

/// <summary>
/// Makes objects follow this one while they stay scene roots: soldiers on their guns, weapons in hands, smoke on vehicles.
/// They follow when the frame's movements and animations are done.
/// </summary>
public sealed class glue : Component
{
    private const float k_MovementThreshold = 0.0001f; // of the squared distance
    private const float k_RotationThreshold = 0.01f;
    private static readonly Quaternion k_InvertZAxis = new(0, 1, 0, 0);

    [NotAuthored] private readonly List<glueItenList> m_objects = [];

    /// <summary>What is attached from the first frame on, at the distance at which it then stands.</summary>
    public SceneObject[] m_objectsP = [];

    /// <summary>In the order they were attached. Take a copy before destroying or detaching them in a loop.</summary>
    public IReadOnlyList<glueItenList> rumTimeLinkedobjects => m_objects;

    /// <summary>Puts the object where this one is, or facing the other way.</summary>
    public void Add(SceneObject? what, bool turned = false) =>
        Attach(what, new glueItenList(what!, turned, m_CopyPosition: true, Quaternion.Identity, Vector3.Zero));

    /// <summary>Keeps the object as far from this one as the point is now; it turns along, from no rotation on.</summary>
    public void Add(SceneObject? what, Vector3 position, bool turned = false) =>
        Attach(what, new glueItenList(what!, turned, m_CopyPosition: false, Quaternion.Inverse(Rotation), position - Position));

    public bool Exists(SceneObject? what) => IndexOf(what) >= 0;

    /// <summary>False if the object isn't attached here.</summary>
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
        // An object that was attached elsewhere afterwards and then destroyed has told only its last owner.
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
