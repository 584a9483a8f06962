namespace Ironvale.Infantry;

/// <summary>A bone that falls with the body.</summary>
internal sealed class BodyPart(SceneObject transform)
{
    private readonly Vector3 m_home = transform.LocalPosition;
    private Vector3 m_storedPosition;
    private Quaternion m_storedRotation = Quaternion.Identity;

    /// <summary>Remembers how it lies.</summary>
    public void Store()
    {
        m_storedPosition = transform.Position;
        m_storedRotation = transform.Rotation;
    }

    /// <summary>Puts it back to where it hangs on the bone above it.</summary>
    public void Straighten() => transform.LocalPosition = m_home;

    /// <summary>Brings it back to how it lay, by a share.</summary>
    public void Blend(float share, bool withPosition)
    {
        if (withPosition)
            transform.Position = Vector3.Lerp(transform.Position, m_storedPosition, share);
        transform.Rotation = Quaternion.Slerp(transform.Rotation, m_storedRotation, share);
    }
}
