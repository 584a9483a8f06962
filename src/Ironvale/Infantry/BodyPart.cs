namespace Ironvale.Infantry;

/// <summary>A bone of a soldier. While the soldier falls limply, physics moves it.</summary>
internal sealed class BodyPart(SceneObject transform)
{
    private readonly Vector3 m_home = transform.LocalPosition;
    private Vector3 m_storedPosition;
    private Quaternion m_storedRotation = Quaternion.Identity;

    /// <summary>Stores the bone's present pose.</summary>
    public void Store()
    {
        m_storedPosition = transform.Position;
        m_storedRotation = transform.Rotation;
    }

    /// <summary>Puts the bone back to its usual place on its parent bone.</summary>
    public void Straighten() => transform.LocalPosition = m_home;

    /// <summary>Moves the bone towards its stored pose, by a share from 0 to 1.</summary>
    public void Blend(float share, bool withPosition)
    {
        if (withPosition)
            transform.Position = Vector3.Lerp(transform.Position, m_storedPosition, share);
        transform.Rotation = Quaternion.Slerp(transform.Rotation, m_storedRotation, share);
    }
}
